// Closes a level: results and rewards, or defeat and another chance.
#pragma once

#include "game/core/singleton.h"

namespace quill {

class EndGamePanel : public Component, public FoundInScene<EndGamePanel> {
 public:
  bool wasShown = false;
  void ShowLevelCompletedPanel(bool /*win*/, float /*successRate*/) {}
  // Type 1: offers the player another life, once; true when the offer is made.
  bool CallContinueOptions(int /*type*/) { return false; }
};

}  // namespace quill
