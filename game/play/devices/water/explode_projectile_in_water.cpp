#include "game/play/devices/water/explode_projectile_in_water.h"

#include "game/play/shots/explosive_projectile.h"

namespace quill {

COMPONENT(ExplodeProjectileInWater);

void ExplodeProjectileInWater::SetWater(Water* water) {
  if (auto* shot = water ? Get<ExplosiveProjectile>() : nullptr) shot->Explode(nullptr);
}

}  // namespace quill
