#include "game/play/shots/enemy/sword_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/effects/particle_emitter.h"

namespace quill {

COMPONENT(SwordController);

void SwordController::Describe(Type<SwordController>& type) {
  type.Field("swordDamage", &SwordController::swordDamage);
  type.Field("angle", &SwordController::angle);
  type.Field("missRotationAngles", &SwordController::missRotationAngles);
}

void SwordController::OnCreate() {
  rb = Get<Body>();
  coll = Get<Collider>();
}

void SwordController::ThrowSword(double force, Vec2 direction, double collisionTime) {
  rotationSpeed = collisionTime == 0 ? missRotationAngles : angle / collisionTime * Time::physicsStep;
  rb->SetVelocity(direction * force);
}

void SwordController::IgnoreCollisionsWith(const std::vector<Ref<Body>>& rbs) {
  if (!coll) return;
  for (const Ref<Body>& each : rbs)
    if (each)
      for (Collider* limb : each->Colliders()) coll->Ignore(*limb);
}

void SwordController::OnPhysicsStep() {
  if (!hasCollided) Object().SetAngle(Object().Angle() + rotationSpeed);
}

void SwordController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider || !coll) return;
  SceneObject& other = *trigger.other;
  // Wood and barrels that come upon a stuck blade take it along.
  if (other.tag == "Wood" || other.tag == "Barrel" || (other.tag == "Ground" && !hasCollided)) {
    Strike(other);
  } else if (other.tag == "Player1" && !hasCollided) {
    HurtPlayer(*trigger.otherCollider, swordDamage, Owner.Get());
  } else if (other.tag == "impact" && hasCollided) {
    TestHold();
  }
}

void SwordController::Strike(SceneObject& other) {
  StickIn(other);
  const Vec2 at = Object().Position();
  if (other.tag != "Barrel")
    ParticleEmitter::GetGroundParticle(other, at, 90);
  else if (ParticleEmitter* emitter = ParticleEmitter::Instance())
    emitter->GetMetalSparks(at);
}

bool SwordController::Holds() const {
  Collider* found[1];
  return !coll || !Physics::Touching(*coll, found, {.layers = Layer::allGround, .triggers = false}).empty();
}

}  // namespace quill
