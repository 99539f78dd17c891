// The head of the siege tower's mallet: crushes the postman and whatever is built in its way. An energy
// shield holds it up.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SiegeHammer final : public Component {
 public:
  void OnTrigger(const Trigger& trigger) override { Meet(trigger); }
  void OnTriggerStay(const Trigger& trigger) override { Meet(trigger); }

 private:
  void Meet(const Trigger& trigger);
};

}  // namespace quill
