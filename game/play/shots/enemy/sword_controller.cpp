#include "game/play/shots/enemy/sword_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"

namespace quill {

COMPONENT(SwordController);

namespace {

constexpr double longestFlight = 6;

}  // namespace

void SwordController::Describe(Type<SwordController>& type) {
  type.AddFields<&SwordController::angle, &SwordController::missRotationAngles>();
}

void SwordController::OnCreate() {
  rb = Get<Body>();
  coll = Get<Collider>();
}

// Chooses the spin so that the blade hits first.
void SwordController::Launch(Vec2 velocity) {
  const double time = FlightTime(velocity);
  rotationSpeed = time == 0 ? missRotationAngles : angle / time * Time::physicsStep;
  rb->SetVelocity(velocity);
}

double SwordController::FlightTime(Vec2 velocity) const {
  const Physics::Filter targets{.layers = Layers::Mask(Layer::Ground) | Layers::Mask(Layer::player)};
  const Vec2 gravity = Physics::gravity * rb->GravityScale();
  Vec2 at = Object().Position();
  for (double time = 0; time < longestFlight; time += Time::physicsStep) {
    velocity += gravity * Time::physicsStep;
    at += velocity * Time::physicsStep;
    if (Physics::FirstAtPoint(at, targets)) return time;
  }
  return 0;
}

void SwordController::OnPhysicsStep() {
  if (!hasCollided) Object().SetAngle(Object().Angle() + rotationSpeed);
}

void SwordController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider || !coll) return;
  SceneObject& other = *trigger.other;
  // Wood and barrels that fall onto a stuck blade take it along.
  if (other.tag == Tags::Wood || other.tag == Tags::Barrel || (other.tag == Tags::Ground && !hasCollided)) {
    Strike(other);
  } else if (other.tag == Tags::Player1 && !hasCollided) {
    HurtPlayer(*trigger.otherCollider, damage, owner.Get());
  } else if (other.tag == Tags::impact && hasCollided) {
    ScheduleFallIfLoose();
  }
}

void SwordController::Strike(SceneObject& other) {
  StickIn(other);
  const Vec2 at = Object().Position();
  if (other.tag != Tags::Barrel)
    ParticleEmitter::GetGroundParticle(other, at, 90);
  else
    ParticleEmitter::GetMetalSparks(at);
}

bool SwordController::Holds() const {
  Collider* found[1];
  return !coll ||
         !Physics::Overlapping(*coll, found, {.layers = Layer::allGround, .triggers = false}).empty();
}

}  // namespace quill
