// How a sprite looks once pixels have been cut from it: its picture within the new outline, a glowing edge
// along every cut, and ink. The sprite renderer is put aside.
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
