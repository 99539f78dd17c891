#include "game/play/shots/physical_projectile.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/shots/detonator.h"
#include "game/play/structures/building_material.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PhysicalProjectile);

namespace {

constexpr std::uint32_t enemyLayers = Layers::Mask(Layer::Default) | Layers::Mask(Layer::enemy) |
                                      Layers::Mask(Layer::flyingEnemy) | Layers::Mask(Layer::walkingEnemy);
constexpr int maxHits = 10;
constexpr double holeRadius = 0.2;
constexpr int splinters = 20;
constexpr double shakeTime = 0.15;
constexpr double speedKept = 0.4;  // share of the speed left after being thrown back
constexpr double massOnChain = 1, chainTime = 0.2;

}  // namespace

void PhysicalProjectile::Describe(Type<PhysicalProjectile>& type) {
  type.InheritFrom<Projectile>();
  type.AddFields<&PhysicalProjectile::playerDamage, &PhysicalProjectile::damageSpeed,
                 &PhysicalProjectile::shake, &PhysicalProjectile::speedMultiplierForConstructions,
                 &PhysicalProjectile::hitSound, &PhysicalProjectile::sprite>();
}

void PhysicalProjectile::ApplyBoost() {
  rb->SetMass(rb->Mass() * (1 + boostPercent / 100));
  if (auto* charge = Get<Detonator>()) charge->Boost(boostPercent);
}

void PhysicalProjectile::OnFrame() {
  Projectile::OnFrame();
  if (sprite) sprite->SetAngle(0);
}

void PhysicalProjectile::OnPhysicsStep() {
  SetLayers(damageSpeed);
  HitEnemiesAhead();
  if (!rb->Awake()) MarkAsOver();  // it has come to rest, possibly without touching the ground
}

// At high speed, the ball would pass a limb before the contact is reported.
void PhysicalProjectile::HitEnemiesAhead() {
  const auto* ball = Get<CircleCollider>();
  if (!ball || thisFrameSpeed <= damageSpeed) return;
  Physics::Hit buffer[maxHits];
  for (const Physics::Hit& each : Physics::CastCircleAll(
           Object().Position(), ball->WorldRadius(), rb->Velocity(), thisFrameSpeed * Time::physicsStep,
           buffer, {.layers = enemyLayers, .triggers = false})) {
    if (each.Object().tag == Tags::ChainLink) LowerMassOnChain();
    if (each.Object().tag == Tags::Enemy &&
        HitObject(each.Object(), each.center, rb->Velocity(), each.normal))
      return;
  }
}

void PhysicalProjectile::LowerMassOnChain() {
  if (fullMass > 0) return;
  fullMass = rb->Mass();
  rb->SetMass(massOnChain);
  Invoke(&PhysicalProjectile::RestoreMass, chainTime);
}

void PhysicalProjectile::RestoreMass() { rb->SetMass(std::exchange(fullMass, 0)); }

bool PhysicalProjectile::HitObject(const SceneObject& other, Vec2 at, Vec2 velocity, Vec2 normal) {
  const double speed = velocity.Length();
  const bool harms = speed > damageSpeed;
  const bool breaks = speed > damageSpeed * speedMultiplierForConstructions;
  const HitResult answer =
      StrikeUnlessJustStruck(other, {.BossDamage = harms ? 1 : 0,
                                     .BalkDamage = breaks ? DamageArgs::damageThatBreaksAll : 0,
                                     .PlayerDamage = harms ? playerDamage : 0,
                                     .From = at,
                                     .HoleRadius = holeRadius});
  if (answer != HitResult::ThrownBack) return false;
  // Reflects the flight, then reverses its vertical direction. Off an upright surface, the ball flies back
  // the way it came.
  const Vec2 reflected = velocity - normal * (2 * Dot(velocity, normal));
  ContinueFlight(Object().Position(), Vec2{reflected.x, -reflected.y} * speedKept);
  return true;
}

// Hits the collider that was touched, not its body: parts of an enemy may be armored.
void PhysicalProjectile::OnContact(const Contact& contact) {
  if (!contact.other || !contact.otherCollider) return;
  const Vec2 at = contact.points.empty() ? Object().Position() : contact.points[0];
  AlertEnemies(at);
  if (contact.other->tag == Tags::Ground) HitGround(*contact.other, at);
  if (!hasCollided) BuildingMaterial::Of(*contact.other).Burst(at, splinters);
  HitObject(contact.otherCollider->Object(), Object().Position(), -contact.relativeVelocity, contact.normal);
  ShowFirstImpact();
}

void PhysicalProjectile::HitGround(const SceneObject& ground, Vec2 at) {
  if (std::exchange(groundHit, true)) return;
  MarkAsOver();
  SoundManager::PlayOnceAt(Object().Position(), "Ground_Impact"_sound);
  ParticleEmitter::GetGroundParticle(ground, at, 90);
}

void PhysicalProjectile::ShowFirstImpact() {
  if (std::exchange(hasCollided, true)) return;
  BlastController::Spawn(Object().Position(), 4, 150, 0.14);
  SoundManager::PlayOnce(hitSound);
  CameraController::ShakeCamera(shake, shakeTime);
}

void PhysicalProjectile::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider || thisFrameSpeed <= damageSpeed) return;
  const Vec2 at = Object().Position();
  HitObject(*trigger.other, at, rb->Velocity(), (at - trigger.otherCollider->ClosestPoint(at)).Normalized());
}

}  // namespace quill
