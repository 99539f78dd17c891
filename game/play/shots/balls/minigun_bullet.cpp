#include "game/play/shots/balls/minigun_bullet.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/tags.h"

namespace quill {

COMPONENT(MinigunBullet);

bool MinigunBullet::TrySinkInto(const Collider& touched) {
  constexpr double dent = 10;  // speed that the bullet adds to the jelly, in units per second
  const SceneObject& other = touched.Object();
  const Vec2 at = Object().Position();
  if (other.tag != Tags::Enemy ||
      Strike(other, {.Point = at, .From = at, .CustomData = _customData}) != HitResult::Swallowed)
    return false;
  Body& bone = *touched.AttachedBody();
  bone.SetVelocity(bone.Velocity() + rb->Velocity().Normalized() * dent);
  EndInside(touched);
  return true;
}

}  // namespace quill
