// A short-lived fire: enemies, barrels and wood within its circle catch fire. The flames then fade out.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class FireRadius final : public Component {
 public:
  static void Describe(Type<FireRadius>& type);

  double timeAlive = 0.1;  // seconds in which it sets things on fire

  void OnEnable() override { Invoke(&FireRadius::DieDown, timeAlive); }
  void OnTrigger(const Trigger& trigger) override;

 private:
  void DieDown();
};

}  // namespace quill
