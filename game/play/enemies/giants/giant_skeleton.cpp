#include "game/play/enemies/giants/giant_skeleton.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"

namespace quill {

COMPONENT(GiantSkeleton);

void GiantSkeleton::Describe(Type<GiantSkeleton>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&GiantSkeleton::shootDelay, &GiantSkeleton::damagePerCrystalHit, &GiantSkeleton::launch,
                 &GiantSkeleton::sprites>();
  type.AddChildReferences<&GiantSkeleton::muzzle, &GiantSkeleton::crystal, &GiantSkeleton::spark,
                          &GiantSkeleton::core, &GiantSkeleton::mouth, &GiantSkeleton::shootFX,
                          &GiantSkeleton::shootingFX, &GiantSkeleton::crystalShine,
                          &GiantSkeleton::crystalHit>();
  type.AddPoses({"idle", "alert", "attack", "interrupt", "die"});
  type.AddClipMethods<&GiantSkeleton::SetMouthOpen, &GiantSkeleton::SetMouthClosed,
                      &GiantSkeleton::AllowDamage, &GiantSkeleton::ResetToIdle, &GiantSkeleton::Shoot>();
}

void GiantSkeleton::Init() {
  EnemyController::Init();
  maxHealthPoints = wounds->Health();
}

void GiantSkeleton::OnAlert() {
  SetPose("alert");
  PlaySound("SkeletonBossSpawn"_sound);
  Rest();
}

// --- Attack

void GiantSkeleton::Rest() {
  shootingFX->Stop();
  CancelInvoke(&GiantSkeleton::Attack);
  Invoke(&GiantSkeleton::Attack, shootDelay);
}

void GiantSkeleton::Attack() {
  SetPose("attack");
  shootingFX->Play();
}

void GiantSkeleton::Shoot() {
  launch.ShootVolley(muzzle->Position(), playerDamageMain, *this);
  shootFX->Play();
  PlaySound("FireballShoot"_sound);
  SetPose("idle");
  Rest();
}

// --- Wounds

HitResult GiantSkeleton::DamageEnemy(const DamageArgs& hit) {
  if (!canReceiveDamage || wounds->IsInvulnerable()) return HitResult::Stopped;
  if (ReachesSpot(*core, hit)) {
    DamageArgs onCrystal = hit;
    onCrystal.BossDamage *= damagePerCrystalHit;
    return EnemyController::DamageEnemy(onCrystal);
  }
  if (hit.AlwaysHitsWeakSpot()) return EnemyController::DamageEnemy(hit);
  // Grenades also get through a closed mouth.
  if ((!isMouthClosed || hit.Type == KillerType::Grenade) && ReachesSpot(*mouth, hit)) Interrupt();
  return HitResult::Stopped;
}

void GiantSkeleton::Interrupt() {
  Flinch("interrupt", "Interrupt");
  PlaySound("SkeletonBossDamage"_sound);
  Rest();
}

void GiantSkeleton::Hurt(const DamageArgs&) {
  constexpr double worn = 0.55;  // share of the health below which the crystal looks worn
  ShowCrystals(wounds->Health() < worn * maxHealthPoints ? 1 : 0);
  crystalHit->Play();
  PlaySound("CrystalHit"_sound);
  Interrupt();
}

void GiantSkeleton::ShowCrystals(int wear) {
  crystal->sprite = sprites.at(wear);
  spark->sprite = sprites.at(wear + 3);
}

void GiantSkeleton::PlayDeath(const DamageArgs&) {
  CancelInvoke(&GiantSkeleton::Attack);
  SetPose("die");
  ShowCrystals(2);
  crystalHit->Play();
  crystalShine->Stop();
  shootingFX->Stop();
  PlaySound("SkeletonBossDeath"_sound);
  Perish();
}

void GiantSkeleton::OnChildCollision(const Contact& contact) {
  PlayImpactSound(contact, "SkeletonBossHit"_sound);
}

}  // namespace quill
