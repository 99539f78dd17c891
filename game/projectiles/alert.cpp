#include "game/projectiles/alert.h"

#include "game/core/camera_controller.h"
#include "game/player/player_dynamic_holder.h"

namespace quill {

void AlertEnemies() {
  const PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance();
  const PlayerController* player = holder ? holder->ActivePlayer.Get() : nullptr;
  const CameraController* camera = CameraController::Instance();
  if (player && !player->isDead && camera && !camera->IsCameraMoving()) player->attackedCastleEvent.Raise();
}

}  // namespace quill
