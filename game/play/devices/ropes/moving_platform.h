// Runs to and fro between the ends of its slider.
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
