// A great meteor: it falls through everything, and only the ground stops it.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class MeteorController final : public ExplosiveProjectile {
 public:
  static void Describe(Type<MeteorController>& type);

  double collisionDestructionRadius = 2.3;  // what it tears out on its way

  void ApplyBoost() override {}  // there is nothing stronger
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill
