// Stretches a text's letters by a curve that lies across it: by default they grow towards the middle.
#pragma once

#include "engine/data/curve.h"
#include "engine/ui/label.h"

namespace quill {

class WarpedText final : public Component {
 public:
  static void Describe(Type<WarpedText>& type);

  Ref<Label> text;  // none: the one on the same object
  Curve vertexCurve{{{0, 1, 0, 1}, {0.5, 1.5, 0, 0}, {1, 1, 1, 0}}};
  double yCurveScaling = 1;

  void ScaleText();
  void ReactToTextChanged(Label& changed);

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace quill
