#include "game/enemies/attack_player_trigger.h"

#include "game/enemies/roles.h"

namespace quill {

COMPONENT(AttackPlayerTrigger);

void AttackPlayerTrigger::TriggerAnimation(const Trigger& trigger) {
  if (isTriggered || !trigger.other || trigger.other->tag != "Player1") return;
  auto* enemy = GetInParents<IGroundEnemy>();
  if (!enemy) return;
  isTriggered = true;
  enemy->AttackPlayer();
}

}  // namespace quill
