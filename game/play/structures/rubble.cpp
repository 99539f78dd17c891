#include "game/play/structures/rubble.h"

#include <utility>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/remains.h"

namespace quill {

COMPONENT(Rubble);

void Rubble::OnContact(const Contact& contact) {
  constexpr double fromAbove = 0.5, holdsFor = 0.3;
  const Body* load = contact.otherBody.Get();
  if (hasDissolved || contact.normal.y > -fromAbove || !load || !IsPartOfLevel(load->Object())) return;
  if (!IsInvokePending(&Rubble::DissolveWithRubbleBelow)) Invoke(&Rubble::DissolveWithRubbleBelow, holdsFor);
}

void Rubble::DissolveWithRubbleBelow() {
  if (std::exchange(hasDissolved, true)) return;
  Explodable::DissolveParticle(Object(), 0, 0);
  const Collider* collider = Get<Collider>();
  Collider* found[10];
  if (!collider) return;
  for (const Collider* each : Physics::Overlapping(*collider, found, {.triggers = false})) {
    auto* other = each->Object().Get<Rubble>();
    if (other && other->Object().Position().y < Object().Position().y) other->DissolveWithRubbleBelow();
  }
}

}  // namespace quill
