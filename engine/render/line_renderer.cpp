#include "engine/render/line_renderer.h"

#include "engine/object/fields.h"
#include "engine/render/ribbon.h"

namespace quill {

COMPONENT(LineRenderer);

void LineRenderer::Describe(Type<LineRenderer>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&LineRenderer::points, &LineRenderer::inWorld, &LineRenderer::startWidth,
                 &LineRenderer::endWidth, &LineRenderer::startColor, &LineRenderer::endColor,
                 &LineRenderer::sprite>();
}

std::vector<RibbonPoint> LineRenderer::Band(const Affine& transform) const {
  std::vector<RibbonPoint> band;
  band.reserve(points.size());
  double length = 0, passed = 0;
  for (std::size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1], points[i]);
  for (std::size_t i = 0; i < points.size(); ++i) {
    if (i > 0) passed += Distance(points[i - 1], points[i]);
    const double part = length > 0 ? passed / length : 0;
    band.push_back({inWorld ? points[i] : transform.Point(points[i]), Lerp(startWidth, endWidth, part),
                    Lerp(startColor, endColor, part)});
  }
  return band;
}

Rect LineRenderer::Bounds() const { return RibbonBounds(Band(Object().World())); }

void LineRenderer::Draw(DrawList& list) const { DrawRibbon(list, Band(DrawnTransform()), sprite, material); }

}  // namespace quill
