#include "game/play/hits/alert.h"

#include "game/play/level/level_events.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/view/camera_controller.h"

namespace quill {

void AlertEnemies() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const CameraController* camera = CameraController::Instance();
  if (player && !player->isDead && camera && !camera->IsCameraMoving())
    LevelEvents::attackedCastleEvent.Raise();
}

}  // namespace quill
