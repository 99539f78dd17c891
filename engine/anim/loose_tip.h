// An ear, a sprig or a scarf's end on a limp figure. What lies below its joint gives way to the side, as if
// the ground pressed on it.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/component.h"

namespace quill {

class LooseTip final : public Component {
 public:
  void OnLateFrame() override;

  Vec2 tip;         // from the joint
  double rest = 0;  // its angle on the limb that it hangs on

 private:
  double side = 0;  // to which it gives way: -1 or 1
};

}  // namespace quill
