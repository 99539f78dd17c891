#include "game/play/enemies/attack_player_trigger.h"

#include "engine/object/fields.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/roles.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(AttackPlayerTrigger);

void AttackPlayerTrigger::Describe(Type<AttackPlayerTrigger>& type) {
  type.AddFields<&AttackPlayerTrigger::spread>();
}

void AttackPlayerTrigger::OnStart() {
  const EnemyController* enemy = GetInParents<EnemyController>();
  if (!enemy || spread == 0) return;
  const bool isOdd = enemy->Object().SiblingIndex() % 2 == 1;
  Object().SetLocalPosition(Object().LocalPosition() - Vec2{isOdd ? spread : 0, 0});
}

void AttackPlayerTrigger::TriggerAnimation(const Trigger& trigger) {
  auto* enemy = GetInParents<IGroundEnemy>();
  if (!enemy || !trigger.other) return;
  if (trigger.other->tag == Tags::STObstacle) {
    trigger.other->Destroy();
    return enemy->DestroyObstacle();
  }
  if (isTriggered || trigger.other->tag != Tags::Player1 || !PlayerDynamicHolder::LivingPlayer()) return;
  isTriggered = true;
  enemy->AttackPlayer();
}

}  // namespace quill
