// Sends its body to sleep once it has come to rest, even one that never would by itself, and tells of it.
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
  bool destroyOnSleep = true;  // once is enough
  double restTime = 0;         // so far, in seconds
};

}  // namespace quill
