// Keeps the screen awake while the game is on it.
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
