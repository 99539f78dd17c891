#include "game/play/shots/rockets/basic_rocket_controller.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/play/hits/flight.h"

namespace quill {

COMPONENT(BasicRocketController);

void BasicRocketController::Describe(Type<BasicRocketController>& type) {
  type.InheritFrom<ExplosiveProjectile>();
  type.AddFields<&BasicRocketController::_lookaheadDistance>();
}

void BasicRocketController::OnPhysicsStep() {
  if (rb->Velocity() == Vec2()) return;
  Object().SetAngle(rb->Velocity().Angle());
  if (_lookaheadDistance > 0) ExplodeIfTargetIsAhead();
}

// Checks the path ahead: small, fast rockets could skip a thin plank between two steps. Right after the
// launch, the check covers only one step. Otherwise, the rocket might explode next to its shooter.
void BasicRocketController::ExplodeIfTargetIsAhead() {
  const Vec2 at = Object().Position();
  timeInAir += Time::physicsStep;
  const double sight = timeInAir > shooterGraceTime ? _lookaheadDistance : 0;
  const double reach = std::max(sight, rb->Speed() * Time::physicsStep);
  Physics::Hit buffer[8];
  for (const Physics::Hit& each :
       Physics::RayAll(at, rb->Velocity(), reach, buffer,
                       {.layers = Layers::TouchedBy(Object().Layer()), .triggers = false})) {
    if (!CountsAsTarget(each.Object()) || Get<Collider>()->Ignores(*each.collider)) continue;
    if (each.distance > sight) Object().SetPosition(each.point);
    if (!TrySinkInto(*each.collider)) Explode(nullptr);
    return;
  }
}

void BasicRocketController::OnTrigger(const Trigger& trigger) {
  const Collider* touched = trigger.otherCollider.Get();
  if (trigger.other && CountsAsTarget(*trigger.other) && !(touched && TrySinkInto(*touched)))
    Explode(touched);
}

}  // namespace quill
