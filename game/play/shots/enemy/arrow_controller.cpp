#include "game/play/shots/enemy/arrow_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"

namespace quill {

COMPONENT(ArrowController);

namespace {

constexpr int maxGround = 10;
// An arrow that touches more ground colliders than this is stuck: ground has one collider for its surface
// and one for its inside, which a loose arrow doesn't reach.
constexpr std::size_t looseWith = 1;

}  // namespace

void ArrowController::Describe(Type<ArrowController>& type) {
  type.AddFields<&ArrowController::arrowHead, &ArrowController::trail>();
}

void ArrowController::OnCreate() {
  rb = Get<Body>();
  coll = GetInChildren<Collider>();
}

void ArrowController::Launch(Vec2 velocity) {
  Object().SetAngle(velocity.Angle());
  rb->SetVelocity(velocity);
  isForceApplied = true;
}

void ArrowController::OnPhysicsStep() {
  if (HasLeftLevel(Object().Position())) return Object().Destroy();
  if (isForceApplied) Object().SetAngle(rb->Velocity().Angle());
}

void ArrowController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider) return;
  SceneObject& other = *trigger.other;
  if (hasCollided) {
    if (other.tag == Tags::impact) ScheduleFallIfLoose();
  } else if (other.tag == Tags::Ground) {
    EndFlight();
    StickIn(other);
    GetParticle(other);
  } else if (other.tag == Tags::Barrel) {
    EndFlight();
    StickIn(other);
    ParticleEmitter::GetMetalSparks(Tip());
  } else if (other.tag == Tags::Player1) {
    DamagePlayer(*trigger.otherCollider);
  }
}

void ArrowController::EndFlight() {
  isForceApplied = false;
  if (trail) trail->SetActive(false);
}

Vec2 ArrowController::Tip() const { return arrowHead ? arrowHead->Position() : Object().Position(); }

bool ArrowController::Holds() const {
  Collider* found[maxGround];
  return !coll || Physics::Overlapping(*coll, found, {.layers = Layer::allGround, .triggers = false}).size() >
                      looseWith;
}

void ArrowController::DamagePlayer(Collider& other) {
  EndFlight();
  HurtPlayer(other, damage, owner.Get());
}

void ArrowController::GetParticle(SceneObject& ground) {
  ParticleEmitter::GetGroundParticle(ground, Tip(), 45);
}

}  // namespace quill
