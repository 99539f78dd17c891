// Saves whenever the player leaves the game for a moment, which may turn out to be for good.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SaveKeeper final : public Component {
 public:
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;
};

}  // namespace quill
