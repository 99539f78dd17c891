#include "game/play/shots/balls/pirate_cannon_ball_controller.h"

#include "game/play/level/enemy.h"

namespace quill {

COMPONENT(PirateCannonBallController);

// Determines the enemy before the hit, since the hit may detach the part from it.
HitAnswer PirateCannonBallController::Knock(const SceneObject& other, DamageArgs hit) {
  const bool isEnemy = other.GetInParents<Enemy>() != nullptr;
  const HitAnswer answer = PhysicalProjectile::Knock(other, hit);
  const bool bounces = isEnemy && answer == HitAnswer::Stopped && std::exchange(canRicochet, false);
  return bounces ? HitAnswer::ThrownBack : answer;
}

}  // namespace quill
