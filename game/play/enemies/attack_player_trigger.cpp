#include "game/play/enemies/attack_player_trigger.h"

#include "engine/object/fields.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/roles.h"

namespace quill {

COMPONENT(AttackPlayerTrigger);

void AttackPlayerTrigger::Describe(Type<AttackPlayerTrigger>& type) {
  type.Field("spread", &AttackPlayerTrigger::spread);
}

void AttackPlayerTrigger::OnStart() {
  const EnemyController* enemy = GetInParents<EnemyController>();
  if (!enemy || spread == 0) return;
  const bool isOdd = enemy->Object().SiblingIndex() % 2 == 1;
  Object().SetLocalPosition(Object().LocalPosition() - Vec2{isOdd ? spread : 0, 0});
}

void AttackPlayerTrigger::TriggerAnimation(const Trigger& trigger) {
  if (isTriggered || !trigger.other || trigger.other->tag != "Player1") return;
  auto* enemy = GetInParents<IGroundEnemy>();
  if (!enemy) return;
  isTriggered = true;
  enemy->AttackPlayer();
}

}  // namespace quill
