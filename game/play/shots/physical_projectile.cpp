#include "game/play/shots/physical_projectile.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/damage_args.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/building_material.h"
#include "game/play/structures/explodable.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

namespace {

constexpr std::uint32_t enemyLayers = Layers::Mask(Layer::Default) | Layers::Mask(Layer::enemy) |
                                      Layers::Mask(Layer::flyingEnemy) | Layers::Mask(Layer::walkingEnemy);
constexpr int mostHits = 10;
constexpr double holeRadius = 0.2;
constexpr int splinters = 20;
constexpr int stepsBetweenHits = 3;  // on the player

}  // namespace

void PhysicalProjectile::Describe(Type<PhysicalProjectile>& type) {
  type.Inherit<Projectile>();
  type.Field("playerDamage", &PhysicalProjectile::playerDamage);
  type.Field("damageSpeed", &PhysicalProjectile::damageSpeed);
  type.Field("speedMultiplierForConstructions", &PhysicalProjectile::speedMultiplierForConstructions);
  type.Field("sprite", &PhysicalProjectile::sprite);
}

void PhysicalProjectile::ApplyBoost() { rb->SetMass(rb->Mass() * (1 + boostPercent / 100)); }

void PhysicalProjectile::OnFrame() {
  if (sprite) sprite->SetAngle(0);
  const Vec2 at = Object().Position();
  if (at.y < lowest || at.x > initialXPos + reach) Deactivate();
}

void PhysicalProjectile::Deactivate() {
  projectileDisabled.Raise();
  Object().Destroy();
}

void PhysicalProjectile::OnPhysicsStep() {
  SetLayers();
  LookAhead();
}

void PhysicalProjectile::SetLayers() {
  thisFrameSpeed = rb->Speed();
  if (thisFrameSpeed == damageSpeed || canDealDamage == (thisFrameSpeed > damageSpeed)) return;
  canDealDamage = !canDealDamage;
  MoveToLayer(canDealDamage ? Layer::playerProjectile : Layer::spentProjectile);
}

void PhysicalProjectile::MoveToLayer(int layer) { Object().SetLayer(layer); }

// A fast ball would be past a limb before the contact is told.
void PhysicalProjectile::LookAhead() {
  const auto* ball = Get<CircleCollider>();
  if (!ball || thisFrameSpeed <= damageSpeed) return;
  Physics::Hit buffer[mostHits];
  for (const Physics::Hit& each : Physics::CastCircleAll(Object().Position(), ball->WorldRadius(),
                                                         rb->Velocity(), thisFrameSpeed * Time::physicsStep,
                                                         buffer, {.layers = enemyLayers, .triggers = false}))
    if (each.Object().tag == "Enemy") StrikeEnemy(each.Object());
}

bool PhysicalProjectile::IsFast(const Contact& contact) const {
  return contact.speed > damageSpeed * speedMultiplierForConstructions;
}

void PhysicalProjectile::OnContact(const Contact& contact) {
  if (!contact.other) return;
  AlertEnemies();
  SceneObject& other = *contact.other;
  if (other.tag == "Ground") {
    HitGround(contact);
  } else if (other.tag == "Enemy") {
    if (contact.speed > damageSpeed) StrikeEnemy(other);
  } else if (other.tag == "Wood" || other.tag == "Stone") {
    if (IsFast(contact)) StructureCollision(contact);
  } else if (auto* barrel = other.Get<ExplosiveBarrel>()) {
    if (IsFast(contact))
      barrel->Explode();
    else
      barrel->TriggerExplosion();
  }
  FirstImpact();
}

void PhysicalProjectile::HitGround(const Contact& contact) {
  if (groundHit) return;
  groundHit = true;
  projectileDisabled.Raise();
  SoundManager::PlayOnceAt(Object().Position(), AudioType::Ground_Impact);
  if (!contact.points.empty()) ParticleEmitter::GetGroundParticle(*contact.other, contact.points[0], 90);
}

void PhysicalProjectile::StructureCollision(const Contact& contact) {
  SceneObject& other = *contact.other;
  if (!hasCollided)
    BuildingMaterial::Of(other).Burst(contact.points.empty() ? Object().Position() : contact.points[0],
                                      splinters);
  auto* explodable = other.Get<Explodable>();
  if (explodable && contact.otherBody && contact.otherBody->Kind() != BodyType::Static)
    explodable->ExplodeAtPosition(other.Position(), holeRadius, false, ScorchType::Fire);
}

void PhysicalProjectile::FirstImpact() {
  if (hasCollided) return;
  hasCollided = true;
  BlastController::Spawn(Object().Position(), 4, 150, 0.14);
  SoundManager::PlayOnce(AudioType::Cannon_Ball_Hit);
}

void PhysicalProjectile::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || thisFrameSpeed <= damageSpeed) return;
  if (trigger.other->tag == "Enemy")
    StrikeEnemy(*trigger.other);
  else if (trigger.other->tag == "Player1")
    KillPlayer();
}

HitAnswer PhysicalProjectile::StrikeEnemy(SceneObject& enemy) {
  PlayEnemySound();
  return Strike(enemy,
                {.Type = KillerType::CannonBall, .Point = enemy.Position(), .From = Object().Position()});
}

void PhysicalProjectile::PlayEnemySound() {
  if (hasPlayedEnemySound) return;
  hasPlayedEnemySound = true;
  SoundManager::PlayOnce(AudioType::Cannon_Enemy_Hit);
}

void PhysicalProjectile::KillPlayer() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || player->isDead || dealtDamageToPlayer) return;
  player->ReceiveDamage(playerDamage, Object().Position());
  PlayEnemySound();
  Start(&PhysicalProjectile::SpareThePlayer);
}

Routine PhysicalProjectile::SpareThePlayer() {
  dealtDamageToPlayer = true;
  for (int i = 0; i < stepsBetweenHits; ++i) co_await PhysicsStep();
  dealtDamageToPlayer = false;
}

}  // namespace quill
