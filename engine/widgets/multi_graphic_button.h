// A button that tints several graphics.
#pragma once

#include "engine/ui/button.h"

namespace quill {

class MultiGraphicButton final : public Button {
 public:
  static void Describe(Type<MultiGraphicButton>& type);

 protected:
  void OnStateChanged(ButtonState state, bool instant) override;

 private:
  std::vector<Ref<Graphic>> _graphic;  // in addition to the button's own image
};

}  // namespace quill
