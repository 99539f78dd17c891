// Keeps the screen from turning off while the game is in the foreground.
#pragma once

#include "game/base/manager.h"

namespace quill {

class SettingsManager final : public Manager {
 public:
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;
  void OnQuit() override;

 protected:
  void InitManager() override;
};

}  // namespace quill
