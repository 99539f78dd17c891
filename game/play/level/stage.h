// One stage of a level, as the level's file gives it.
#pragma once

#include <string>
#include <vector>

#include "engine/object/scene_object.h"
#include "game/play/enemies/enemy_controller.h"

namespace quill {

class Explodable;
class ExplosiveBarrel;

struct Stage {
  static void Describe(Type<Stage>& type);

  std::string name;
  Ref<SceneObject> stageParent;   // everything of the stage stands below it
  Ref<SceneObject> ground;        // may be empty
  Ref<SceneObject> groundBehind;  // appears when the stage before is gone
  double cameraXPosition = 0;
  double cameraSize = 18;  // 0 reads as 18
  bool isBossStage = false;
  bool playerEnterRunning = false;  // instead of jumping
  Vec2 playerStand{-30, -10};       // from the camera
  Vec2 petStand{-33.5, -10};
  std::vector<Vec2> wonBy;  // pulls that clear it: degrees, and percent of a full one; build/prove finds them

  // Found when the level starts; entries read empty once they are gone.
  std::vector<Ref<EnemyController>> stageEnemies;
  std::vector<Ref<Explodable>> explodables;
  std::vector<Ref<ExplosiveBarrel>> barrels;
};

}  // namespace quill
