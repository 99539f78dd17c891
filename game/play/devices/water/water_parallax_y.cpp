#include "game/play/devices/water/water_parallax_y.h"

#include "engine/object/fields.h"
#include "game/play/devices/water/water.h"

namespace quill {

COMPONENT(WaterParallaxY);

void WaterParallaxY::Describe(Type<WaterParallaxY>& type) { type.AddFields<&WaterParallaxY::_lowestPoint>(); }

void WaterParallaxY::OnLateFrame() {
  const Water* water = Water::Instance();
  if (!water || !_lowestPoint) return;
  const double rise = water->Object().Position().y - _lowestPoint->Position().y;
  Object().SetPosition(Object().Position() + Vec2{0, rise});
}

}  // namespace quill
