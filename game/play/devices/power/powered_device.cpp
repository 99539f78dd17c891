#include "game/play/devices/power/powered_device.h"

#include "engine/object/fields.h"
#include "game/base/tags.h"

namespace quill {

void PoweredDevice::Describe(Type<PoweredDevice>& type) { type.AddFields<&PoweredDevice::isPowerDriven>(); }

// For devices that can't break. Only a laser beam stops them directly; other hits have to break their cable.
HitResult PoweredDevice::Damage(const DamageArgs& hit) {
  if (hit.BalkDamage <= 0) return HitResult::Ignored;
  if (hit.CustomData == Tags::LaserBeam) Deactivate();
  return HitResult::Stopped;
}

}  // namespace quill
