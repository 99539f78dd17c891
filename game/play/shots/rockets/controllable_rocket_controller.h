// A rocket that thinks again: tapped, it loops back and dives onto the spot below.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class ControllableRocketController final : public BasicRocketController {
 public:
  static void Describe(Type<ControllableRocketController>& type);
  void OnCreate() override;

 private:
  void TurnBack() { Start(&ControllableRocketController::Loop); }
  Routine Loop();

  Ref<SceneObject> startingTrail, secondaryTrail;  // until the tap, and after
};

}  // namespace quill
