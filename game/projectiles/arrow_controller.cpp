#include "game/projectiles/arrow_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "game/core/layer.h"
#include "game/core/sound_manager.h"
#include "game/level_objects/particle_emitter.h"
#include "game/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(ArrowController);

namespace {

constexpr int mostGround = 10;
constexpr std::size_t looseWith = 1;  // colliders of ground; an arrow that holds touches skin and core

}  // namespace

void ArrowController::Describe(Type<ArrowController>& type) {
  type.Field("arrowDamage", &ArrowController::arrowDamage);
  type.Field("arrowHead", &ArrowController::arrowHead);
  type.Field("trail", &ArrowController::trail);
}

void ArrowController::OnCreate() {
  rb = Get<Body>();
  coll = GetInChildren<Collider>();
}

void ArrowController::Launch(Vec2 impulse) {
  Object().SetAngle(impulse.Angle());
  rb->AddImpulse(impulse);
  isForceApplied = true;
}

void ArrowController::OnPhysicsStep() {
  if (isForceApplied) Object().SetAngle(rb->Velocity().Angle());
}

void ArrowController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider) return;
  SceneObject& other = *trigger.other;
  if (hasCollided) {
    if (other.tag != "impact" || isChecked || !coll) return;
    isChecked = true;
    Start(&ArrowController::CheckHold);
  } else if (other.tag == "Ground") {
    StickIn(other);
    GetParticle(other);
  } else if (other.tag == "Barrel") {
    StickIn(other);
    if (ParticleEmitter* emitter = ParticleEmitter::Instance()) emitter->GetMetalSparks(Tip());
  } else if (other.tag == "Player1") {
    DamagePlayer(*trigger.otherCollider);
  }
}

void ArrowController::Land(SceneObject& other) {
  hasCollided = true;
  isForceApplied = false;
  if (trail) trail->SetActive(false);
  Object().SetParent(&other);
}

void ArrowController::StickIn(SceneObject& other) {
  SoundManager::PlayOnce(AudioType::Ground_Impact);
  rb->SetVelocity({});
  rb->Freeze(true, true, true);
  Land(other);
}

Vec2 ArrowController::Tip() const { return arrowHead ? arrowHead->Position() : Object().Position(); }

Routine ArrowController::CheckHold() {
  co_await EndOfFrame();
  isChecked = false;
  if (!coll || !rb) co_return;
  Collider* found[mostGround];
  if (Physics::Touching(*coll, found, {.layers = Layer::allGround, .triggers = false}).size() > looseWith)
    co_return;
  coll->SetTrigger(false);
  rb->Freeze(false, false, false);
}

void ArrowController::DamagePlayer(Collider& other) {
  SoundManager::PlayOnce(AudioType::Player_Impact);
  if (PlayerController* player = PlayerDynamicHolder::Player())
    player->ReceiveDamage(other, Object().Position(), arrowDamage, owner.Get());
  Land(other.Object());
  coll->Destroy();
  rb->Destroy();
}

void ArrowController::GetParticle(SceneObject& ground) {
  ParticleEmitter::GetGroundParticle(ground, Tip(), 45);
}

}  // namespace quill
