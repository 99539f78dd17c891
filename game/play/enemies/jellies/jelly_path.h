// A path around a rock or under a ceiling, and the jelly that crawls along it once it is alerted.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class JellyEnemy;

NAMED_ENUM(JellyMove, normal, patrol)

class JellyPath final : public StartsWithLevel {
 public:
  static void Describe(Type<JellyPath>& type);

  void OnPhysicsStep() override;

 private:
  void Init() override;
  void StartMoving();
  void GetStartingPoint();
  void GetNextDirection();
  std::size_t NextCorner() const;
  double Heading() const;
  void MoveJelly();
  Routine WalkAnimation();

  TemplateName jelly;
  double moveSpeed = 4;
  int startDirection = 1;  // 1 or -1: the order in which it visits the corners
  bool startUpsideDown = false;
  JellyMove moveType = JellyMove::patrol;
  int patrolIndexFrom = -1, patrolIndexTo = -1;  // corners at which a `patrol` turns back

  Ref<SceneObject> JellyMock, JellyMover;
  Ref<JellyEnemy> jellyController;
  std::vector<Vec2> pathPoints;
  std::size_t targetIndex = 0;
  int moveDir = 1;
  bool isReverted = false;
  bool isReadyToMove = false;
};

}  // namespace quill
