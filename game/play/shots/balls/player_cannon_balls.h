// The solid balls of the player's cannons.
#pragma once

#include "game/play/shots/physical_projectile.h"

namespace quill {

class PlayerCannonBallController final : public PhysicalProjectile {};
class StoneCannonBallController final : public PhysicalProjectile {};

// Bounces off the first enemy that survives it.
class PirateCannonBallController final : public PhysicalProjectile {
 protected:
  bool BouncesOff(HitAnswer answer) override;

 private:
  bool canRicochet = true;
};

}  // namespace quill
