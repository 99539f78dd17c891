// Floats for a while, then falls with increasing gravity.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class GrowsHeavy final : public Component {
 public:
  static void Describe(Type<GrowsHeavy>& type);

  double _gravityScale = 6;  // final value
  double _gravityChangeSpeed = 2;
  double _gravityScaleDelay = 2;  // seconds

  void OnPhysicsStep() override;
};

}  // namespace quill
