// A machine that needs power. It has power from the start, and loses it for good when its generator or a
// cable on the way there breaks.
#pragma once

#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class PoweredDevice : public StartsWithLevel, public IDamageable {
 public:
  static void Describe(Type<PoweredDevice>& type);

  bool isPowerDriven = true;  // false: it works without any cable

  bool HasPower() const { return hasPower; }
  virtual void Deactivate() { hasPower = false; }
  HitResult Damage(const DamageArgs& hit) override;

 protected:
  void Init() override {}

 private:
  bool hasPower = true;
};

// A device that acts whenever a button on its cables is pushed.
class ButtonDevice : public PoweredDevice {
 public:
  virtual void ActivateDevice() = 0;
};

}  // namespace quill
