// The postman: aims, shoots, gets hurt, dies and comes back.
#pragma once

#include "engine/object/component.h"

namespace quill {

class PlayerController : public Component {
 public:
  bool isDead = false;
  bool GOD_MODE = false;  // takes no damage

  void ActivateVictoryAnim(bool /*canShootAfterVictory*/) {}
  void ResetShooting() {}
  void SetAimData(float /*min*/, float /*max*/, float /*speed*/, int /*pointsAmount*/, bool /*displayLast*/) {}
};

}  // namespace quill
