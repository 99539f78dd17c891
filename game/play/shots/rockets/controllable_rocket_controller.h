// A rocket that flies a loop when the player taps, then dives straight down from where it was at the tap.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class ControllableRocketController final : public BasicRocketController {
 public:
  static void Describe(Type<ControllableRocketController>& type);
  void OnCreate() override;

 private:
  void TurnBack() { Start(&ControllableRocketController::FlyLoopAndDive); }
  Routine FlyLoopAndDive();

  Ref<SceneObject> startingTrail, secondaryTrail;  // before and after the tap
};

}  // namespace quill
