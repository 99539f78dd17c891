#include "game/play/enemies/guns/gretchin_cannoneer.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "game/play/enemies/guns/enemy_gun.h"

namespace quill {

COMPONENT(GretchinCannoneer);

void GretchinCannoneer::Describe(Type<GretchinCannoneer>& type) {
  type.InheritFrom<AimingCrew>();
  type.AddFields<&GretchinCannoneer::waitAfterShot>();
  type.AddPoses({"endAim"});
  type.AddClipMethods<&GretchinCannoneer::PullLever, &GretchinCannoneer::FireProjectile>();
}

Routine GretchinCannoneer::Attack() {
  for (;;) {
    SetPose("startAim");
    co_await Until([this] { return InPose("aim"); });
    co_await TurnBarrel(std::exchange(isInitial, false) ? 0.5 : 1);
    SetPose("endAim");
    co_await Until([this] { return InPose("idle"); });
    co_await Seconds(waitAfterShot);
  }
}

void GretchinCannoneer::PullLever() {
  if (!InPose("endAim")) return;
  SetPose("shoot");
  gun->anim->SetBool("Shoot", true);
}

void GretchinCannoneer::FireProjectile() {
  if (!InPose("shoot")) return;
  Fire();
  SetPose("idle");
}

}  // namespace quill
