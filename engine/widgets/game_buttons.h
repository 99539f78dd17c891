// Two kinds of button that some screens need.
#pragma once

#include <vector>

#include "engine/ui/button.h"

namespace quill {

// Tells whether the finger is busy with it, so that nothing else reacts.
class HighlightedButton final : public Button {
 public:
  bool IsInteractedWith() const { return State() != ButtonState::Normal && State() != ButtonState::Disabled; }
};

// Tints more than its own picture.
class MultiGraphicButton final : public Button {
 public:
  static void Describe(Type<MultiGraphicButton>& type);

 protected:
  void OnStateChanged(ButtonState state, bool instant) override;

 private:
  std::vector<Ref<Graphic>> _graphic;
};

}  // namespace quill
