#include "game/play/structures/sleep_rigidbody2d.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(SleepRigidbody2D);

void SleepRigidbody2D::Describe(Type<SleepRigidbody2D>& type) {
  type.AddFields<&SleepRigidbody2D::destroyOnSleep>();
}

void SleepRigidbody2D::OnPhysicsStep() {
  constexpr double restSpeed = 0.1, restTurn = 5;  // units and degrees per second
  constexpr double timeToSleep = 0.6;
  Body& body = *Get<Body>();
  if (!body.Awake()) return;
  const bool rests = body.Speed() < restSpeed && std::abs(body.AngularVelocity()) < restTurn;
  restTime = rests ? restTime + Time::physicsStep : 0;
  if (restTime < timeToSleep) return;
  Physics::Sleep(body);
  OnSleep.Raise();
  if (destroyOnSleep) Destroy();
}

}  // namespace quill
