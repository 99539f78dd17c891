#include "game/play/devices/power/powered_device.h"

#include "engine/object/fields.h"

namespace quill {

void PoweredDevice::Describe(Type<PoweredDevice>& type) { type.Fields<&PoweredDevice::isPowerDriven>(); }

// Only a beam gets into one that cannot break: blasts and balls leave it as it is, and cut its cable.
HitAnswer PoweredDevice::Damage(const DamageArgs& hit) {
  if (hit.BalkDamage <= 0) return HitAnswer::Ignored;
  const bool isBlow = hit.Blast || hit.Type == KillerType::CannonBall;
  if (!isBlow) Deactivate();
  return HitAnswer::Stopped;
}

}  // namespace quill
