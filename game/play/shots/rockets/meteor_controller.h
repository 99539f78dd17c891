// A large meteorite: falls through everything until it hits the ground.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class MeteorController final : public ExplosiveProjectile {
 public:
  static void Describe(Type<MeteorController>& type);

  double collisionDestructionRadius = 2.3;  // of the holes that it breaks on its way

  void ApplyBoost() override {}  // already does maximum damage
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill
