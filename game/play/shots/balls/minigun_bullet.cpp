#include "game/play/shots/balls/minigun_bullet.h"

#include "engine/physics/collider.h"

namespace quill {

COMPONENT(MinigunBullet);

bool MinigunBullet::SinksInto(const Collider& touched) {
  const SceneObject& other = touched.Object();
  const Vec2 at = Object().Position();
  if (other.tag != "Enemy" ||
      Strike(other, {.Point = at, .From = at, .CustomData = _customData}) != HitAnswer::Swallowed)
    return false;
  StayIn(touched);
  return true;
}

}  // namespace quill
