// Rotates at a constant speed and moves whatever lies on it.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class RotatingPlatform final : public Component {
 public:
  static void Describe(Type<RotatingPlatform>& type);

  double speed = 30;  // degrees per second

  void OnPhysicsStep() override;
};

}  // namespace quill
