// Turns a wheel by the distance that it has rolled.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Wheel final : public Component {
 public:
  void OnStart() override;
  void OnPhysicsStep() override;

 private:
  double previousX = 0;
};

}  // namespace quill
