#include "game/play/devices/ropes/wrecking_ball.h"

#include "engine/physics/body.h"
#include "game/base/layer.h"

namespace quill {

COMPONENT(WreckingBall);

void WreckingBall::OnPhysicsStep() {
  constexpr double damageSpeed = 10;
  const double speed = Get<Body>()->Speed();
  if (speed != damageSpeed)
    Object().SetLayer(speed > damageSpeed ? Layer::playerProjectile : Layer::spentProjectile);
}

}  // namespace quill
