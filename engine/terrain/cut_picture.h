// Draws a sprite after pixels were cut from it: its picture within the new outline, a glowing edge along
// every cut, and an ink outline. This replaces the object's `SpriteRenderer`, which is disabled.
#pragma once

#include "engine/object/component.h"

namespace quill {

class CutPicture final : public Component {
 public:
  void OnLateFrame() override;

 private:
  void Redraw();
  int drawnVersion = 0;
};

}  // namespace quill
