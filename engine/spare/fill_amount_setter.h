// Copies `fillAmount` to the material of the sprite or image on its object, so that clips and tweens can
// animate the level of a liquid.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class FillAmountSetter final : public Component {
 public:
  static void Describe(Type<FillAmountSetter>& type);
  double fillAmount = 1;
  void OnFrame() override;
};

}  // namespace quill
