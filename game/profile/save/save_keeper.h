// Saves the game whenever it goes into the background, since it may never come back.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SaveKeeper final : public Component {
 public:
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;
};

}  // namespace quill
