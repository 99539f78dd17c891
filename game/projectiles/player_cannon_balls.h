// The solid balls of the player's cannons.
#pragma once

#include <vector>

#include "game/projectiles/physical_projectile.h"

namespace quill {

class PlayerCannonBallController final : public PhysicalProjectile {};

// Bounces off the first enemy that survives it.
class PirateCannonBallController final : public PhysicalProjectile {
 public:
  void OnFrame() override;
  void OnContact(const Contact& contact) override;

 protected:
  void KillEnemy(SceneObject& enemy, Vec2 bloodPosition) override;

 private:
  void Ricochet();

  double lastFrameSpeed = 0;  // before the impact
  bool doRicochet = false;
  bool canRicochet = true;
};

// A boulder: rolls with its picture, and breaks only what can be holed.
class StoneCannonBallController final : public PhysicalProjectile {
 public:
  void OnEnable() override;
  void OnFrame() override;
  void OnDestroy() override;

 protected:
  void StructureCollision(const Contact& contact) override;
  void SetDangerous(bool dangerous) override;
};

}  // namespace quill
