// The rocket of tanks and armored cars.
#pragma once

#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class EnemyRocket final : public BasicRocketController, public EnemyShot {
 public:
  void Launch(Vec2 velocity) override {
    playerDamage = damage;
    attacker = owner;
    Projectile::Shoot(velocity.Normalized(), velocity.Length());
  }
};

}  // namespace quill
