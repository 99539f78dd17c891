// Makes an element smaller on wide screens and larger on tall ones.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class RectTransformAdjust final : public Component {
 public:
  static void Describe(Type<RectTransformAdjust>& type);
  void OnStart() override;

 private:
  double scaleCorr = 2;  // width by height of the screen on which it has the size that was written
};

}  // namespace quill
