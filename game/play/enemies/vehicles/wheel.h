// A machine's wheel turns as far as it rolls.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Wheel final : public Component {
 public:
  void OnStart() override;
  void OnPhysicsStep() override;

 private:
  double rolledTo = 0;  // x
};

}  // namespace quill
