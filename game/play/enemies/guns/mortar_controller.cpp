#include "game/play/enemies/guns/mortar_controller.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "game/play/enemies/guns/enemy_gun.h"

namespace quill {

COMPONENT(MortarController);

namespace {

constexpr double fuseTime = 1.2;
constexpr double loweringSpeed = 1;

}  // namespace

void MortarController::Describe(Type<MortarController>& type) {
  type.InheritFrom<AimingCrew>();
  type.AddFields<&MortarController::shootFrequency>();
  type.AddPoses({"recharge_ammo", "reset_cannon"});
  type.AddClipMethods<&MortarController::EndRecharge>();
}

// The barrel must be low before it is loaded. It may still be raised from an attack that was interrupted.
Routine MortarController::Attack() {
  for (;;) {
    SetPose("reset_cannon");
    co_await Marksman::Turn(gun->anim, 0, loweringSpeed);
    SetPose("recharge_ammo");
    co_await Until([this] { return InPose("aim"); });
    co_await TurnBarrel();
    SetPose("shoot");
    gun->anim->SetBool("Shoot", true);
    co_await Seconds(fuseTime);
    Fire();
    SetPose("idle");
    co_await Seconds(shootFrequency);
  }
}

void MortarController::EndRecharge() {
  if (InPose("recharge_ammo")) SetPose("startAim");
}

}  // namespace quill
