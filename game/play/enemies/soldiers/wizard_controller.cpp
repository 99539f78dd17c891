#include "game/play/enemies/soldiers/wizard_controller.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"

namespace quill {

COMPONENT(WizardController);

void WizardController::Describe(Type<WizardController>& type) {
  type.Inherit<Troop>();
  type.Field("weapon", &WizardController::weapon);
  type.Field("launch", &WizardController::launch);
  type.Field("minShootDelay", &WizardController::minShootDelay);
  type.Field("maxShootDelay", &WizardController::maxShootDelay);
  type.Poses({"idleSleeping", "alertFromSleep"});
  type.ClipMethod("Shoot", &WizardController::Shoot);
}

void WizardController::Attack() {
  launch.shotCount = 1;
  attack = Start(&WizardController::Cast);
}

Routine WizardController::Cast() {
  for (;;) {
    SetPose("idle");
    co_await Seconds(Random::Range(minShootDelay, maxShootDelay));
    anim->SetTrigger("shoot");
  }
}

void WizardController::Shoot() {
  if (isDead || IsOffBalance()) return;
  const SceneObject& muzzle = *figure->Part(weapon)->Find("Muzzle");
  launch.Shoot(muzzle.Position(), playerDamageMain, *this);
  for (ParticleSystem* each : muzzle.GetAllInChildren<ParticleSystem>()) each->Play();
  PlaySound(AudioType::FireballShoot);
}

void WizardController::LooseFooting() {
  Troop::LooseFooting();
  DropWeapons();
}

void WizardController::Jump() {
  Troop::Jump();
  DropWeapons();
}

void WizardController::DropWeapons() {
  constexpr int order = 25;
  constexpr double dropTime = 8;
  SceneObject* held = figure->Part(weapon);
  if (held && held->IsBelow(Object())) Drop(*held, 3, order, dropTime);
}

}  // namespace quill
