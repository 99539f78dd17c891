#include "game/play/shots/balls/pirate_cannon_ball_controller.h"

namespace quill {

COMPONENT(PirateCannonBallController);

bool PirateCannonBallController::BouncesOff(HitAnswer answer) {
  return PhysicalProjectile::BouncesOff(answer) ||
         (answer == HitAnswer::Stopped && std::exchange(canRicochet, false));
}

}  // namespace quill
