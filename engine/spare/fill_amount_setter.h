// Holds the level of a liquid in a picture, where a clip or a tween can move it.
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
