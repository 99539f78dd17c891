// A machine's wheel turns as far as it rolls.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Wheel final : public Component {
 public:
  static void Describe(Type<Wheel>&) {}

  void OnStart() override;
  void OnPhysicsStep() override;

 private:
  double rolledTo = 0;  // x
};

}  // namespace quill
