// An ear, a sprig or the end of a scarf on a limp figure. Instead of hanging down it folds to the side, as if
// it lay on the ground.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/component.h"

namespace quill {

class LooseTip final : public Component {
 public:
  void OnLateFrame() override;

  Vec2 tip;         // relative to the joint
  double rest = 0;  // angle relative to its limb

 private:
  double side = 0;  // the side it folds to: -1 or 1
};

}  // namespace quill
