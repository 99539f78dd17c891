// The solid balls of the player's cannons.
#pragma once

#include "game/play/shots/physical_projectile.h"

namespace quill {

class PlayerCannonBallController final : public PhysicalProjectile {};

// Bounces off the first enemy that survives it.
class PirateCannonBallController final : public PhysicalProjectile {
 public:
  void OnContact(const Contact& contact) override;

 protected:
  HitAnswer StrikeEnemy(SceneObject& enemy) override;

 private:
  void Ricochet(const Contact& contact);

  bool doRicochet = false;
  bool canRicochet = true;
};

// A boulder: its picture rolls, and only what can be holed breaks.
class StoneCannonBallController final : public PhysicalProjectile {
 public:
  void OnDestroy() override { projectileDisabled.Raise(); }

 protected:
  void StructureCollision(const Contact& contact) override;
  void MoveToLayer(int layer) override;
};

}  // namespace quill
