// The space before a walking enemy: when the player stands in it, the enemy strikes.
#pragma once

#include "engine/object/component.h"

namespace quill {

class AttackPlayerTrigger final : public Component {
 public:
  bool isTriggered = false;  // once; whoever clears it will strike again

  void OnTrigger(const Trigger& trigger) override { TriggerAnimation(trigger); }
  void OnTriggerStay(const Trigger& trigger) override { TriggerAnimation(trigger); }

 private:
  void TriggerAnimation(const Trigger& trigger);
};

}  // namespace quill
