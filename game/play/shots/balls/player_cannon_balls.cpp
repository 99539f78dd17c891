#include "game/play/shots/balls/player_cannon_balls.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(PlayerCannonBallController);
COMPONENT(PirateCannonBallController);
COMPONENT(StoneCannonBallController);

bool PirateCannonBallController::BouncesOff(HitAnswer answer) {
  return PhysicalProjectile::BouncesOff(answer) ||
         (answer == HitAnswer::Stopped && std::exchange(canRicochet, false));
}

}  // namespace quill
