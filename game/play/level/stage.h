// One stage of a level, as the level's file gives it.
#pragma once

#include <string>
#include <vector>

#include "engine/object/scene_object.h"
#include "engine/object/type.h"
#include "game/play/level/enemy.h"

namespace quill {

struct Stage {
  static void Describe(Type<Stage>& type);

  static constexpr double bar = 0.095;  // above every stage, of the screen's height: nothing flies behind it

  std::string name;
  Ref<SceneObject> stageParent;   // everything of the stage stands below it
  Ref<SceneObject> ground;        // may be empty
  Ref<SceneObject> groundBehind;  // appears when the stage before is gone
  double cameraXPosition = 0;
  double cameraSize = 18;  // 0 reads as 18
  bool isBossStage = false;
  bool playerEnterRunning = false;  // instead of jumping
  Vec2 playerStand{-30, -10};       // from the camera; earth rises up to it
  Vec2 petStand{-3.5, 0};           // from the postman
  bool aloneAsMeant = false;        // what its enemies do wrong, as build/prove --alone tells, is its idea
  std::vector<Vec2> wonBy;  // pulls that clear it: degrees, and percent of a full one; build/prove finds them

  std::vector<Ref<Enemy>> stageEnemies;  // found when the level starts; reads empty for those who are gone

  Vec2 FromCamera(Vec2 place) const { return Vec2{cameraXPosition, 0} + place; }
  // What every screen shows of it at rest, below the bar.
  Rect InSight() const;
};

}  // namespace quill
