// The pause button and what opens behind it.
#pragma once

#include "game/core/singleton.h"

namespace quill {

class PauseMenuController : public Singleton<PauseMenuController> {
 public:
  bool isPaused = false;
  bool IsOverPauseBtn() const { return false; }  // the button is being pressed
};

}  // namespace quill
