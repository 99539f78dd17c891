#include "game/play/shots/rockets/controllable_rocket_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/play/shots/tap_trigger.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ControllableRocketController);

namespace {

constexpr double speedFactor = 1.5;
constexpr double wideTurn = 500, tightTurn = 1000;  // degrees per second
constexpr double lookingBack = 140;                 // direction in degrees at which the wide turn ends
constexpr double nearby = 3;  // the tight turn starts this close to the rocket's x position at the tap

}  // namespace

void ControllableRocketController::Describe(Type<ControllableRocketController>& type) {
  type.InheritFrom<BasicRocketController>();
  type.AddFields<&ControllableRocketController::startingTrail,
                 &ControllableRocketController::secondaryTrail>();
}

void ControllableRocketController::OnCreate() {
  BasicRocketController::OnCreate();
  Get<TapTrigger>()->tapped.Add(this, &ControllableRocketController::TurnBack);
}

Routine ControllableRocketController::FlyLoopAndDive() {
  const double click = Object().Position().x, speed = speedFactor * rb->Speed();
  SoundManager::PlayOnce("ControllableRocketActivated"_sound);
  startingTrail->SetActive(false);
  secondaryTrail->SetActive(true);
  double rotation = 0;
  do {
    if (rotation <= lookingBack)
      rotation += wideTurn * Time::physicsStep;
    else if (Object().Position().x < click + nearby)
      rotation += tightTurn * Time::physicsStep;
    rb->SetVelocity(FromAngle(rotation) * speed);
    co_await PhysicsStep();
  } while (Object().Position().x >= click);
  rb->SetVelocity({0, -speed});
}

}  // namespace quill
