// The bubble of the balloon wizard. Floats to its target without falling, in a straight line or a zigzag, and
// bursts there.
#pragma once

#include "game/play/shots/enemy/enemy_fireball.h"

namespace quill {

class WizardBubbleProjectile final : public EnemyFireball {
 public:
  static void Describe(Type<WizardBubbleProjectile>& type);

  void SetTarget(Vec2 target);

 private:
  double speed = 25;
  int pathPoints = 2;    // 2: a straight line; more: a zigzag
  double pathWidth = 5;  // twice the maximum deviation from the straight line
};

}  // namespace quill
