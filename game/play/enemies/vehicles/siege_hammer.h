// The head of the siege tower's mallet. It crushes the postman and structures. Energy shields stop it.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SiegeHammer final : public Component {
 public:
  void OnTrigger(const Trigger& trigger) override { HitObject(trigger); }
  void OnTriggerStay(const Trigger& trigger) override { HitObject(trigger); }

 private:
  void HitObject(const Trigger& trigger);
};

}  // namespace quill
