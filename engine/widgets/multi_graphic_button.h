// A button of several pictures: all of them take its tint.
#pragma once

#include "engine/ui/button.h"

namespace quill {

class MultiGraphicButton final : public Button {
 public:
  static void Describe(Type<MultiGraphicButton>& type);

 protected:
  void OnStateChanged(ButtonState state, bool instant) override;

 private:
  std::vector<Ref<Graphic>> _graphic;  // besides its own
};

}  // namespace quill
