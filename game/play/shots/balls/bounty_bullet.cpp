#include "game/play/shots/balls/bounty_bullet.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/flight.h"
#include "game/play/level/postman.h"
#include "game/play/structures/building_material.h"
#include "game/profile/progress/played_level.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BountyBullet);

namespace {

constexpr double radius = 0.2, holeRadius = 0.2;
constexpr int splinters = 5;
constexpr double splinterSpeed = 8;

// Metal objects that ignore hits but still stop the ball: chains, things hanging from them, and enemy
// cannonballs.
bool IsSolidMetal(const Collider& collider) {
  const Tag tag = collider.Object().tag;
  return !collider.IsTrigger() && (tag == Tags::ChainLink || tag == Tags::Metal || tag == Tags::cannonBall);
}

}  // namespace

void BountyBullet::Describe(Type<BountyBullet>& type) {
  type.InheritFrom<Projectile>();
  type.AddFields<&BountyBullet::playerDamage, &BountyBullet::RicochetCount,
                 &BountyBullet::damageToDestructibles, &BountyBullet::pushForce>();
}

void BountyBullet::ApplyBoost() { RicochetCount += static_cast<int>(RicochetCount * boostPercent / 100); }

// No gravity in the tower, where the ball flies straight.
void BountyBullet::OnCreate() {
  Projectile::OnCreate();
  if (PlayedLevel::Current().IsTower()) rb->SetGravityScale(0);
}

// Loops because in a corner, the ball can hit a second wall within the same step.
void BountyBullet::OnPhysicsStep() {
  while (CheckTargetAtLine()) {
  }
}

// Checks the coming step before the solver moves the ball: the ball passes through what it kills, so the
// solver must not stop it there. Returns true if the ball bounced.
bool BountyBullet::CheckTargetAtLine() {
  const Vec2 at = Object().Position(), velocity = rb->Velocity();
  if (velocity == Vec2()) return false;
  Object().SetAngle(velocity.Angle());
  // Adds the layer of lanterns. Other shots pass through lanterns.
  const std::uint32_t layers = Layers::TouchedBy(Object().Layer()) | Layers::Mask(Layer::TransparentFX);
  Physics::Hit buffer[100];
  for (const Physics::Hit& each :
       Physics::LineAll(at, at + velocity * Time::physicsStep, buffer, {.layers = layers}))
    if (!isSwallowed && !each.Object().IsSelfOrDescendantOf(Object()) && HitTarget(each))
      return DoRicochet(each);
  return false;
}

bool BountyBullet::HitTarget(const Physics::Hit& hit) {
  const SceneObject& other = hit.Object();
  if (other.tag == Tags::Barrel) {  // the hit ignites the barrel
    Strike(other, {.BossDamage = 0, .Point = hit.point, .From = Object().Position()});
    return true;
  }
  const Vec2 direction = rb->Velocity().Normalized();
  if (!other.GetInParents<IDamageable>())
    return (!hit.collider->IsTrigger() && other.Parent()) || IsSolidMetal(*hit.collider);
  const bool isPlayer = other.GetInParents<Postman>();
  if (isPlayer && hasHurtPlayer) return false;
  const HitResult answer = Strike(other, {.BalkDamage = damageToDestructibles,
                                          .PlayerDamage = playerDamage,
                                          .Point = hit.point,
                                          .From = hit.point - direction * radius,
                                          .HoleRadius = holeRadius,
                                          .CustomData = Tags::BilliardBall});
  if (answer == HitResult::Ignored) return IsSolidMetal(*hit.collider);
  hasHurtPlayer |= isPlayer;
  BuildingMaterial::Of(other).Hit(hit.point, splinters, splinterSpeed);
  if (Body* body = hit.collider->AttachedBody()) body->AddImpulseAt(direction * pushForce, hit.point);
  if (answer == HitResult::Swallowed) {
    isSwallowed = true;
    EndInside(*hit.collider);
    return false;
  }
  return answer != HitResult::FliesOn && !(isPlayer && PlayedLevel::Current().IsTower());
}

bool BountyBullet::DoRicochet(const Physics::Hit& hit) {
  SoundManager::PlayOnce("RicochetSound"_sound);
  if (hit.Object().tag == Tags::Ground)
    ParticleEmitter::GetGroundParticle(hit.Object(), hit.point, 90);
  else
    ParticleEmitter::GetMetalSparks(hit.point);
  if (_ricochetsDone++ >= RicochetCount) {
    End();
    return false;
  }
  AlertEnemies(hit.point);
  Flight flight{.velocity = rb->Velocity()};
  flight.Bounce(hit.point, hit.normal);
  ContinueFlight(flight.position, flight.velocity);
  return true;
}

}  // namespace quill
