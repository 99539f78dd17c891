#include "game/play/devices/traps/dynamite_controller.h"

#include "game/base/tags.h"
#include "game/play/devices/traps/fuse.h"

namespace quill {

COMPONENT(DynamiteController);

HitResult DynamiteController::Damage(const DamageArgs& hit) {
  if (hasExploded || hit.DoesNoDamage()) return HitResult::Ignored;
  Explode();
  return HitResult::FliesOn;
}

void DynamiteController::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->tag == Tags::Arrow) Explode();
}

void DynamiteController::Explode() {
  if (std::exchange(hasExploded, true)) return;
  for (Fuse* each : Object().GetAllInChildren<Fuse>())
    each->Object().SetParent(Object().Parent());  // fuses outlive the charge and keep burning
  // Deactivated first, so that its own blast doesn't hit it.
  Object().SetActive(false);
  Object().Destroy();
  Burst(Object().Position());
}

}  // namespace quill
