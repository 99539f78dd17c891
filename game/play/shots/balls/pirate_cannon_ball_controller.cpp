#include "game/play/shots/balls/pirate_cannon_ball_controller.h"

#include "game/play/level/enemy.h"

namespace quill {

COMPONENT(PirateCannonBallController);

// Looks for the enemy before the hit, since the hit may detach the struck part from the enemy.
HitResult PirateCannonBallController::StrikeUnlessJustStruck(const SceneObject& other, DamageArgs hit) {
  const bool isEnemy = other.GetInParents<Enemy>() != nullptr;
  const HitResult answer = PhysicalProjectile::StrikeUnlessJustStruck(other, hit);
  const bool bounces = isEnemy && answer == HitResult::Stopped && std::exchange(canRicochet, false);
  return bounces ? HitResult::ThrownBack : answer;
}

}  // namespace quill
