#include "game/screens/map/map_road.h"

#include "engine/render/ribbon.h"
#include "engine/render/sprite.h"
#include "engine/ui/units.h"

namespace quill {

COMPONENT(MapRoad);

void MapRoad::Describe(Type<MapRoad>& type) {
  type.InheritFrom<Graphic>();
  type.AddFields<&MapRoad::sprite>();
}

void MapRoad::Draw(const UiBrush& brush, const Affine& transform) const {
  if (!sprite || points.empty()) return;
  const Vec2 middle{0, sprite->box.Center().y * unitsPerWorldUnit};
  const double width = sprite->Size().y * unitsPerWorldUnit * transform.yAxis.Length();
  const Color tint = color.WithAlpha(color.a * brush.alpha);
  std::vector<RibbonPoint> band;
  band.reserve(points.size());
  for (const Vec2 each : points) band.push_back({transform.Point(each + middle), width, tint});
  DrawRibbon(brush.list, band, sprite, {});
}

}  // namespace quill
