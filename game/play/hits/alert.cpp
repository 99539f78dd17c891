#include "game/play/hits/alert.h"

#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/level/postman.h"
#include "game/play/view/camera_controller.h"

namespace quill {

void AlertEnemies() {
  if (Postman::Living() && !CameraController::IsCameraMoving()) LevelEvents::attackedCastleEvent.Raise();
}

void AlertEnemies(Vec2 place) {
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (!stage || place.x > stage->VisibleArea().min.x) AlertEnemies();
}

}  // namespace quill
