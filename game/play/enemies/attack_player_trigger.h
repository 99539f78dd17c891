// The trigger zone in front of a walking enemy. The enemy attacks when the postman is inside it.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class AttackPlayerTrigger final : public Component {
 public:
  static void Describe(Type<AttackPlayerTrigger>& type);

  double spread = 0;         // extra reach of every second enemy, in units, so that they don't all overlap
  bool isTriggered = false;  // an attack has begun; clear it to allow the next one

  void OnStart() override;
  void OnTrigger(const Trigger& trigger) override { TriggerAnimation(trigger); }
  void OnTriggerStay(const Trigger& trigger) override { TriggerAnimation(trigger); }

 private:
  void TriggerAnimation(const Trigger& trigger);
};

}  // namespace quill
