#include "game/play/structures/impact_destroyer.h"

#include "game/base/tags.h"
#include "game/play/hits/damage_args.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(ImpactDestroyer);

namespace {

constexpr double lifetime = 0.04;

}  // namespace

void ImpactDestroyer::OnEnable() { Invoke(&ImpactDestroyer::SwitchOff, lifetime); }

void ImpactDestroyer::SwitchOff() { Object().SetActive(false); }

void ImpactDestroyer::OnTrigger(const Trigger& touch) {
  if (!touch.other) return;
  // Metal with an Explodable is a whole plate, which must break normally.
  if (touch.other->tag == Tags::Metal && !touch.other->Get<Explodable>()) touch.other->Destroy();
  if (touch.other->tag == Tags::Chest) Strike(*touch.other, {});
}

}  // namespace quill
