// A rocket: turns along its path and bursts on the first thing that counts as a target.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class BasicRocketController : public ExplosiveProjectile {
 public:
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;
};

}  // namespace quill
