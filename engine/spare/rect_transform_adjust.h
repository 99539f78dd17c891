// Scales an interface element by the screen's aspect ratio: smaller on wide screens, larger on narrow ones.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class RectTransformAdjust final : public Component {
 public:
  static void Describe(Type<RectTransformAdjust>& type);
  void OnStart() override;

 private:
  double scaleCorr = 2;  // aspect ratio (width / height) at which the scale stays the same
};

}  // namespace quill
