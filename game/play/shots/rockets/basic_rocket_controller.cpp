#include "game/play/shots/rockets/basic_rocket_controller.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(BasicRocketController);

void BasicRocketController::Describe(Type<BasicRocketController>& type) {
  type.Inherit<ExplosiveProjectile>();
  type.Fields<&BasicRocketController::_lookaheadDistance>();
}

void BasicRocketController::OnPhysicsStep() {
  if (rb->Velocity() == Vec2()) return;
  Object().SetAngle(rb->Velocity().Angle());
  if (_lookaheadDistance > 0) LookAhead();
}

// Small ones would be past a plank before the touch is told.
void BasicRocketController::LookAhead() {
  const Vec2 at = Object().Position();
  const double reach = std::max(_lookaheadDistance, rb->Speed() * Time::physicsStep);
  Physics::Hit buffer[8];
  for (const Physics::Hit& each :
       Physics::RayAll(at, rb->Velocity(), reach, buffer,
                       {.layers = Layers::TouchedBy(Object().Layer()), .triggers = false})) {
    if (!CountsAsTarget(each.Object())) continue;
    if (each.distance > _lookaheadDistance) Object().SetPosition(each.point);
    if (!SinksInto(*each.collider)) Explode(nullptr);
    return;
  }
}

void BasicRocketController::OnTrigger(const Trigger& trigger) {
  const Collider* touched = trigger.otherCollider.Get();
  if (trigger.other && CountsAsTarget(*trigger.other) && !(touched && SinksInto(*touched))) Explode(touched);
}

}  // namespace quill
