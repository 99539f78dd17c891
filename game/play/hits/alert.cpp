#include "game/play/hits/alert.h"

#include "game/play/level/level_events.h"
#include "game/play/level/postman.h"
#include "game/play/view/camera_controller.h"

namespace quill {

void AlertEnemies() {
  if (Postman::Living() && !CameraController::IsCameraMoving()) LevelEvents::attackedCastleEvent.Raise();
}

}  // namespace quill
