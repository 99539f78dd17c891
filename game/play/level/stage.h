// One stage of a level, read from the level's file.
#pragma once

#include <string>
#include <vector>

#include "engine/object/scene_object.h"
#include "engine/object/type.h"
#include "game/play/level/enemy.h"

namespace quill {

struct Stage {
  static void Describe(Type<Stage>& type);

  // Height of the status bar at the top of the screen, as a fraction of the screen's height. Flying enemies
  // stay below it.
  static constexpr double bar = 0.095;

  std::string name;
  Ref<SceneObject> stageParent;
  Ref<SceneObject> ground;        // may be null
  Ref<SceneObject> groundBehind;  // activated once the previous stage has been destroyed
  double cameraXPosition = 0;
  double cameraSize = 18;  // a quarter of the view's width, in units; 0 means 18
  bool isBossStage = false;
  bool playerEnterRunning = false;  // instead of jumping in
  Vec2 playerStand{-30, -10};       // relative to the camera; the ground below him is raised to this height
  Vec2 petStand{-3.5, 0};           // relative to the postman
  // True if enemies are meant to die, hide or get stuck here without a shot. `build/prove --alone` reports
  // that as a fault in other stages.
  bool aloneAsMeant = false;
  // Pulls that clear the stage, one per shot: degrees, and percent of a full pull. Written by `build/prove`.
  std::vector<Vec2> wonBy;

  std::vector<Ref<Enemy>> stageEnemies;  // filled when the level starts; dead enemies may read as null

  Vec2 FromCamera(Vec2 offset) const { return Vec2{cameraXPosition, 0} + offset; }
  // The area that is visible on every screen shape while the camera rests, without the status bar.
  Rect VisibleArea() const;
};

}  // namespace quill
