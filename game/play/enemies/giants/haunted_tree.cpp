#include "game/play/enemies/giants/haunted_tree.h"

#include <cmath>
#include <utility>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/enemies/body_part.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"

namespace quill {

COMPONENT(HauntedTree);

namespace {

constexpr double walkSpeed = 1.6;  // matches the stride in its clip
constexpr double minMoveDistance = 5;
constexpr const char* shootingPoses[]{"shoot_left", "shoot_right", "shoot_mouth", "shoot_top"};

}  // namespace

void HauntedTree::Describe(Type<HauntedTree>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&HauntedTree::moveDelay, &HauntedTree::moveDistanceForward, &HauntedTree::moveDistanceBack,
                 &HauntedTree::launch, &HauntedTree::projSpawnPositions,
                 &HauntedTree::sizeOfShootingParabolas>();
  type.AddChildReferences<&HauntedTree::trunk, &HauntedTree::trunkFX, &HauntedTree::trunkDamageFX,
                          &HauntedTree::damageExplosion, &HauntedTree::inside, &HauntedTree::insideCopy,
                          &HauntedTree::bones>();
  type.AddPoses(
      {"idle", "walk", "shoot_left", "shoot_right", "shoot_mouth", "shoot_top", "damage", "die", "victory"});
  type.AddClipMethods<&HauntedTree::Shoot, &HauntedTree::DamageTrunkStart, &HauntedTree::DamageTrunkStop,
                      &HauntedTree::StepSoundFWD, &HauntedTree::StepSoundBWD, &HauntedTree::ReAlert>();
}

void HauntedTree::Init() {
  EnemyController::Init();
  for (Body* limb : GetInChildren<Figure>()->Limbs()) limb->Object().Add<BodyPart>();
  frontXLimit = Object().Position().x - moveDistanceForward;
  backXLimit = Object().Position().x + moveDistanceBack;
}

void HauntedTree::OnAlert() {
  launch.shotCount = 1;
  moveForward = false;
  GetMovePosition();
}

void HauntedTree::Celebrate() {
  if (!isAlerted) return;
  CancelNextAction();
  SetPose("victory");
}

void HauntedTree::CancelNextAction() {
  CancelInvoke(&HauntedTree::GetMovePosition);
  CancelInvoke(&HauntedTree::TakeAim);
}

// --- Walking

void HauntedTree::GetMovePosition() {
  const double x = Object().Position().x;
  moveXPosition = std::exchange(moveForward, !moveForward) ? Random::Range(frontXLimit, x - minMoveDistance)
                                                           : Random::Range(x + minMoveDistance, backXLimit);
  Walk();
}

// Walks for as long as the way should take, so a hole in the way can't keep it from shooting.
void HauntedTree::Walk() {
  anim->SetFloat("walkSpeed", OffsetToDestination() < 0 ? 1 : -1);
  SetPose("walk");
  Invoke(&HauntedTree::TakeAim, std::abs(OffsetToDestination()) / walkSpeed);
}

double HauntedTree::OffsetToDestination() const { return moveXPosition - Object().Position().x; }

void HauntedTree::EnemyFixedUpdate() {
  Body& body = *Get<Body>();
  const double speed = InPose("walk") ? std::copysign(walkSpeed, OffsetToDestination()) : 0;
  body.SetVelocity({speed, body.Velocity().y});
}

void HauntedTree::StepSoundFWD() {
  if (OffsetToDestination() < 0) PlaySound("TreeBossWalk"_sound);
}

void HauntedTree::StepSoundBWD() {
  if (OffsetToDestination() > 0) PlaySound("TreeBossWalk"_sound);
}

// --- Attack

void HauntedTree::TakeAim() {
  mouth = Random::Range(0, static_cast<int>(projSpawnPositions.size()));
  SetPose(shootingPoses[mouth]);
}

void HauntedTree::Shoot() {
  const SceneObject& muzzle = *projSpawnPositions[mouth];
  launch.sizeOfShootingParabola = sizeOfShootingParabolas.at(mouth);
  launch.Shoot(muzzle.Position(), playerDamageMain, *this);
  muzzle.GetInChildren<ParticleSystem>()->Play();
  PlaySound("FireballShoot"_sound);
  SetPose("idle");
  Invoke(&HauntedTree::GetMovePosition, moveDelay);
}

// --- Wounds

HitResult HauntedTree::Damage(const DamageArgs& hit) {
  if (!isDead) RemoveFlyingShardsIfOneHit(*trunk, hit);
  return EnemyController::Damage(hit);
}

HitResult HauntedTree::DamageEnemy(const DamageArgs& hit) {
  if (hit.Bones == SkeletonType::Regular || hit.ByPet || ReachesSpot(*trunk, hit))
    return isAlerted ? EnemyController::DamageEnemy(hit) : HitResult::Stopped;
  constexpr int splinters = 20;
  constexpr double splinterSpeed = 12;
  ParticleEmitter::WoodHit(hit.From, splinters, splinterSpeed);
  return HitResult::Stopped;
}

void HauntedTree::Hurt(const DamageArgs&) {
  CancelNextAction();
  Flinch("damage", "Damage");
  damageExplosion->Play();
  PlaySound("TreeBossDamaged"_sound);
}

void HauntedTree::DamageTrunkStart() { trunkDamageFX->Play(); }

void HauntedTree::DamageTrunkStop() {
  if (isWinning) return SetPose("victory");
  Walk();
}

void HauntedTree::PlayDeath(const DamageArgs&) {
  CancelNextAction();
  SetPose("die");
  inside->SetEnabled(true);
  insideCopy->Destroy();
  trunkFX->Stop();
  damageExplosion->Play();
  PlaySound("TreeBossDeath"_sound);
  Perish();
}

void HauntedTree::OnChildCollision(const Contact& contact) { PlayImpactSound(contact, "TreeBossHit"_sound); }

}  // namespace quill
