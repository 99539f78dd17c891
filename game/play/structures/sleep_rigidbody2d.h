// Puts its body to sleep once it has come to rest, even if the physics engine would keep it awake, and raises
// OnSleep.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"

namespace quill {

class SleepRigidbody2D final : public Component {
 public:
  static void Describe(Type<SleepRigidbody2D>& type);

  Event<> OnSleep;

  void OnPhysicsStep() override;

 private:
  bool destroyOnSleep = true;  // removes this component after the first time
  double restTime = 0;         // seconds at rest so far
};

}  // namespace quill
