// Gives its element the sound of a button. It stands before the Button, which keeps the click for itself.
#pragma once

#include "engine/object/component.h"
#include "engine/ui/pointer.h"

namespace quill {

class ClickSfx final : public Component, public PointerHandler {
 public:
  bool OnPointerClick(const PointerEvent&) override;
};

}  // namespace quill
