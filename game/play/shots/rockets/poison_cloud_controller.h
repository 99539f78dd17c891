// A growing cloud where a poison rocket has exploded. Poisons enemies; the postman only loses some health.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PoisonCloudController final : public Component {
 public:
  static void Describe(Type<PoisonCloudController>& type);

  double poisonCloudSize = 6.5;  // final scale
  double poisonCloudDuration = 7;
  double playerDamageDelay = 0.5;  // seconds between two losses of health
  int playerDamage = 4;

  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;
  void OnTriggerStay(const Trigger& trigger) override;

 private:
  void Disarm();

  double playerDamageTimer = 0;
};

}  // namespace quill
