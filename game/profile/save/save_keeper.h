// Saves the game whenever it goes into the background, because the phone may end it there.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SaveKeeper final : public Component {
 public:
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;
};

}  // namespace quill
