// A cannonball that bounces off the first enemy that survives it.
#pragma once

#include "game/play/shots/physical_projectile.h"

namespace quill {

class PirateCannonBallController final : public PhysicalProjectile {
 protected:
  HitResult StrikeUnlessJustStruck(const SceneObject& other, DamageArgs hit) override;

 private:
  bool canRicochet = true;
};

}  // namespace quill
