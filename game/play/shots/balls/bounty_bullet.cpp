#include "game/play/shots/balls/bounty_bullet.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/structures/building_material.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BountyBullet);

namespace {

constexpr double holeRadius = 0.2;
constexpr double clear = 0.05;  // of the wall that threw it back
constexpr int splinters = 5;
constexpr double splinterSpeed = 8;

}  // namespace

void BountyBullet::Describe(Type<BountyBullet>& type) {
  type.Inherit<Projectile>();
  type.Field("playerDamage", &BountyBullet::playerDamage);
  type.Field("RicochetCount", &BountyBullet::RicochetCount);
  type.Field("damageToDestructibles", &BountyBullet::damageToDestructibles);
  type.Field("pushForce", &BountyBullet::pushForce);
}

void BountyBullet::ApplyBoost() { RicochetCount += static_cast<int>(RicochetCount * boostPercent / 100); }

// It goes through what dies, so it has to know what lies on its way before the solver stops it.
void BountyBullet::OnPhysicsStep() {
  const Vec2 at = Object().Position(), velocity = rb->Velocity();
  if (velocity == Vec2()) return;
  Object().SetAngle(velocity.Angle());
  Physics::Hit buffer[100];
  for (const Physics::Hit& each : Physics::LineAll(at, at + velocity * Time::physicsStep, buffer,
                                                   {.layers = Layers::TouchedBy(Object().Layer())}))
    if (!each.Object().IsBelow(Object()) && IsThrownBack(each)) return DoRicochet(each);
}

bool BountyBullet::IsThrownBack(const Physics::Hit& hit) {
  const SceneObject& other = hit.Object();
  const Vec2 way = rb->Velocity().Normalized();
  if (!other.GetInParents<IDamageable>()) return !hit.collider->IsTrigger() && other.Parent();
  const HitAnswer answer = Strike(other, {.BalkDamage = damageToDestructibles,
                                          .PlayerDamage = playerDamage,
                                          .Point = hit.point,
                                          .From = Object().Position(),
                                          .HoleRadius = holeRadius});
  if (answer == HitAnswer::Ignored) return false;
  BuildingMaterial::Of(other).Hit(hit.point, splinters, splinterSpeed);
  if (Body* body = hit.collider->AttachedBody()) body->AddImpulseAt(way * pushForce, hit.point);
  return answer != HitAnswer::FliesOn;
}

void BountyBullet::DoRicochet(const Physics::Hit& hit) {
  SoundManager::PlayOnce(AudioType::RicochetSound);
  if (hit.Object().tag == "Ground")
    ParticleEmitter::GetGroundParticle(hit.Object(), hit.point, 90);
  else if (ParticleEmitter* emitter = ParticleEmitter::Instance())
    emitter->GetMetalSparks(hit.point);
  if (_ricochetsDone++ >= RicochetCount) return End();
  const Vec2 velocity = rb->Velocity();
  FlyOn(hit.point + hit.normal * clear, velocity - hit.normal * (2 * Dot(velocity, hit.normal)));
}

}  // namespace quill
