#include "game/play/hits/impact_destroyer.h"

#include "game/play/course/chest.h"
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
  // Whole plates can break; only their loose pieces vanish.
  if (touch.other->tag == "Metal" && !touch.other->Get<Explodable>()) touch.other->Destroy();
  if (Chest* chest = touch.other->tag == "Chest" ? touch.other->Get<Chest>() : nullptr) chest->GetReward();
}

}  // namespace quill
