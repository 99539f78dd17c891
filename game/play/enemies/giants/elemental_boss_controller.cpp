#include "game/play/enemies/giants/elemental_boss_controller.h"

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "game/base/layer.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/enemies/weak_spot.h"

namespace quill {

COMPONENT(ElementalBossController);

void ElementalBossController::Describe(Type<ElementalBossController>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&ElementalBossController::isSleeping, &ElementalBossController::shootDelay,
                 &ElementalBossController::launch>();
  type.AddChildReferences<&ElementalBossController::muzzle, &ElementalBossController::volcano,
                          &ElementalBossController::shootFX, &ElementalBossController::volcanoSmoke,
                          &ElementalBossController::volcanoDamage>();
  type.AddPoses({"volcanoIdle", "idle", "volcanoAlert", "idleAlert", "shoot", "victory", "damage"});
  type.AddClipMethods<&ElementalBossController::CanReceiveDamage, &ElementalBossController::ResetAnimState,
                      &ElementalBossController::Shoot, &ElementalBossController::DamageVolcanoStart,
                      &ElementalBossController::DamageVolcanoStop>();
}

void ElementalBossController::Init() {
  LimbedEnemy::Init();
  SetPose(isSleeping ? "volcanoIdle" : "idle");
  volcanoSmoke->Play();
}

void ElementalBossController::OnAlert() {
  SetPose(std::exchange(isSleeping, false) ? "volcanoAlert" : "idleAlert");
  PlaySound("ElementalSpawn"_sound);
  ShootAfter(shootDelay);
}

void ElementalBossController::Celebrate() {
  CancelInvoke(&ElementalBossController::TakeAim);
  SetPose("victory");
}

// --- Attack

void ElementalBossController::ShootAfter(double seconds) {
  CancelInvoke(&ElementalBossController::TakeAim);
  Invoke(&ElementalBossController::TakeAim, seconds);
}

void ElementalBossController::Shoot() {
  launch.Shoot(muzzle->Position(), playerDamageMain, *this);
  shootFX->Play();
  PlaySound("FireballShoot"_sound);
  SetPose("idle");
  ShootAfter(shootDelay);
}

// --- Wounds

HitResult ElementalBossController::Damage(const DamageArgs& hit) {
  if (canReceiveDamage && !isDead) RemoveFlyingShardsIfOneHit(*volcano, hit);
  return LimbedEnemy::Damage(hit);
}

HitResult ElementalBossController::DamageEnemy(const DamageArgs& hit) {
  if (!canReceiveDamage) return HitResult::Stopped;
  DamageArgs felt = hit;
  if (hit.Type != KillerType::Nuke && ReachesSpot(*volcano, hit)) felt.BossDamage *= 2;
  return LimbedEnemy::DamageEnemy(felt);
}

void ElementalBossController::Hurt(const DamageArgs&) {
  WakeUp();  // fire may hurt it while it sleeps
  CancelInvoke(&ElementalBossController::TakeAim);
  canReceiveDamage = true;
  Flinch("damage", "Damage");
  PlaySound("ElementalDamage"_sound);
}

void ElementalBossController::DamageVolcanoStart() { volcanoDamage->Play(); }

void ElementalBossController::DamageVolcanoStop() {
  constexpr double soon = 0.5;
  volcanoDamage->Stop();
  if (isWinning) return SetPose("victory");
  SetPose("idle");
  ShootAfter(soon);
}

void ElementalBossController::PlayDeath(const DamageArgs&) {
  anim->SetEnabled(false);
  volcanoSmoke->Stop();
  PlaySound("ElementalDie"_sound);
  Assets::Instantiate("MeteorExplosionFigure"_template, {.position = Middle(), .active = true});
  SetLayerOfLimbs(Layer::deadBody);
  FlyApart(Object());
  Perish();
}

}  // namespace quill
