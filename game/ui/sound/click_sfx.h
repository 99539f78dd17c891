// Plays the click sound when its element is tapped. It must be listed before the Button, which consumes the
// click.
#pragma once

#include "engine/object/component.h"
#include "engine/ui/pointer.h"

namespace quill {

class ClickSfx final : public Component, public PointerHandler {
 public:
  bool OnPointerClick(const PointerEvent&) override;
};

}  // namespace quill
