#include "game/play/devices/power/powered_device.h"

#include "engine/object/fields.h"

namespace quill {

void PoweredDevice::Describe(Type<PoweredDevice>& type) { type.Fields<&PoweredDevice::isPowerDriven>(); }

HitAnswer PoweredDevice::Damage(const DamageArgs& hit) {
  if (hit.BalkDamage <= 0) return HitAnswer::Ignored;
  Deactivate();
  return HitAnswer::Stopped;
}

}  // namespace quill
