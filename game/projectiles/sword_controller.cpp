#include "game/projectiles/sword_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/core/layer.h"
#include "game/core/sound_manager.h"
#include "game/level_objects/particle_emitter.h"
#include "game/player/player_dynamic_holder.h"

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
    StickIn(other);
  } else if (other.tag == "Player1" && !hasCollided) {
    HurtPlayer(*trigger.otherCollider);
  } else if (other.tag == "impact" && hasCollided && !isChecked) {
    isChecked = true;
    Start(&SwordController::CheckHold);
  }
}

void SwordController::StickIn(SceneObject& other) {
  SoundManager::PlayOnce(AudioType::Ground_Impact);
  rb->SetVelocity({});
  rb->Freeze(true, true, true);
  Object().SetParent(&other);
  hasCollided = true;
  const Vec2 at = Object().Position();
  if (other.tag != "Barrel")
    ParticleEmitter::GetGroundParticle(other, at, 90);
  else if (ParticleEmitter* emitter = ParticleEmitter::Instance())
    emitter->GetMetalSparks(at);
}

void SwordController::HurtPlayer(Collider& other) {
  SoundManager::PlayOnce(AudioType::Player_Impact);
  if (PlayerController* player = PlayerDynamicHolder::Player())
    player->ReceiveDamage(other, Object().Position(), swordDamage, Owner.Get());
  Object().SetParent(&other.Object());
  coll->Destroy();
  rb->Destroy();
  hasCollided = true;
}

Routine SwordController::CheckHold() {
  co_await EndOfFrame();
  isChecked = false;
  Collider* found[1];
  if (!coll || !Physics::Touching(*coll, found, {.layers = Layer::allGround, .triggers = false}).empty())
    co_return;
  coll->SetTrigger(false);
  rb->Freeze(false, false, false);
}

}  // namespace quill
