// Moves back and forth between the limits of its slider joint.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class MovingPlatform final : public Component {
 public:
  static void Describe(Type<MovingPlatform>& type);

  void OnPhysicsStep() override;

 private:
  double _speedForward = 1, _speedBack = -1;
};

}  // namespace quill
