#include "engine/render/trail_renderer.h"

#include "engine/object/fields.h"
#include "engine/render/ribbon.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(TrailRenderer);

namespace {

constexpr double pointDistance = 0.2;

}  // namespace

void TrailRenderer::Describe(Type<TrailRenderer>& type) {
  type.InheritFrom<Renderer>();
  type.AddFields<&TrailRenderer::time, &TrailRenderer::startWidth, &TrailRenderer::endWidth,
                 &TrailRenderer::startColor, &TrailRenderer::endColor>();
}

void TrailRenderer::AddPoint(Vec2 point) { points.push_back({point, Time::Now()}); }

void TrailRenderer::OnLateFrame() {
  while (!points.empty() && Time::Now() - points.front().time > time) points.pop_front();
  // The position as drawn, which lags slightly behind the physics body.
  const Vec2 here = DrawnTransform().origin;
  if (points.empty() || Distance(points.back().at, here) >= pointDistance) AddPoint(here);
}

std::vector<RibbonPoint> TrailRenderer::Band(Vec2 head) const {
  std::vector<RibbonPoint> band;
  band.reserve(points.size() + 1);
  const auto add = [&](Vec2 at, double age) {
    const double part = time > 0 ? std::min(1.0, age / time) : 1;
    band.push_back({at, Lerp(startWidth, endWidth, part), Lerp(startColor, endColor, part)});
  };
  if (!points.empty()) add(head, 0);
  for (auto each = points.rbegin(); each != points.rend(); ++each) add(each->at, Time::Now() - each->time);
  return band;
}

Rect TrailRenderer::Bounds() const { return RibbonBounds(Band(Object().Position())); }

void TrailRenderer::Draw(DrawList& list) const {
  DrawRibbon(list, Band(DrawnTransform().origin), nullptr, material);
}

}  // namespace quill
