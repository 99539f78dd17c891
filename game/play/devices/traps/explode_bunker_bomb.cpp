#include "game/play/devices/traps/explode_bunker_bomb.h"

#include "engine/physics/collider.h"
#include "game/play/shots/rockets/bunker_bomb.h"

namespace quill {

COMPONENT(ExplodeBunkerBomb);

void ExplodeBunkerBomb::OnTrigger(const Trigger& trigger) {
  if (auto* bomb = trigger.other ? trigger.other->GetInParents<BunkerBomb>() : nullptr)
    bomb->Explode(Get<Collider>());
}

}  // namespace quill
