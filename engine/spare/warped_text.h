// Scales the height of a text's letters along a curve. By default, letters get taller towards the middle.
#pragma once

#include "engine/data/curve.h"
#include "engine/ui/label.h"

namespace quill {

class WarpedText final : public Component {
 public:
  static void Describe(Type<WarpedText>& type);

  Ref<Label> text;  // by default the label on the same object
  Curve vertexCurve{{{0, 1, 0, 1}, {0.5, 1.5, 0, 0}, {1, 1, 1, 0}}};
  double yCurveScaling = 1;

  void ScaleText();
  void ReactToTextChanged(Label& changed);

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
