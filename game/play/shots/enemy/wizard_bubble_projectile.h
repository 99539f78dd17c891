// The balloons wizard's bubble. It doesn't fall: it floats to where he aimed, straight on or in a zigzag, and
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
  int pathPoints = 2;    // with more of them it leaves the straight line between its ends
  double pathWidth = 5;  // twice as far as it strays
};

}  // namespace quill
