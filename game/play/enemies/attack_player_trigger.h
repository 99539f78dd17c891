// The space before a walking enemy: when the player stands in it, the enemy strikes.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class AttackPlayerTrigger final : public Component {
 public:
  static void Describe(Type<AttackPlayerTrigger>& type);

  double spread = 0;         // units by which some strike from farther off, or several would merge into one
  bool isTriggered = false;  // once; whoever clears it will strike again

  void OnStart() override;
  void OnTrigger(const Trigger& trigger) override { TriggerAnimation(trigger); }
  void OnTriggerStay(const Trigger& trigger) override { TriggerAnimation(trigger); }

 private:
  void TriggerAnimation(const Trigger& trigger);
};

}  // namespace quill
