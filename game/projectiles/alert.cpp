#include "game/projectiles/alert.h"

#include "game/core/camera_controller.h"
#include "game/player/player_dynamic_holder.h"

namespace quill {

void AlertEnemies() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const CameraController* camera = CameraController::Instance();
  if (player && !player->isDead && camera && !camera->IsCameraMoving()) player->attackedCastleEvent.Raise();
}

}  // namespace quill
