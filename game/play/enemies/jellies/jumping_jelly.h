// A jelly that keeps hopping toward the postman, with a crouch before each leap, and hurts him by touch.
#pragma once

#include "game/play/enemies/jellies/jelly_enemy.h"

namespace quill {

class JumpingJelly final : public JellyEnemy {
 public:
  static void Describe(Type<JumpingJelly>& type);

  struct Leaps {
    static void Describe(Type<Leaps>& type);
    double initialDelay = 2, delay = 1.8;
    double jumpForce = 8;  // while the postman is far away
    Vec2 forward{-0.4, 1}, back{0.4, 1};
  };
  Leaps leaps;

 protected:
  void OnAlert() override;

 private:
  Routine Hop();

  Ref<SceneObject> trail;
};

}  // namespace quill
