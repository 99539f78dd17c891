// A billiard ball: it kills on its way, and whatever holds throws it back, a few times.
#pragma once

#include "engine/physics/queries.h"
#include "game/play/shots/projectile.h"

namespace quill {

class BountyBullet final : public Projectile {
 public:
  static void Describe(Type<BountyBullet>& type);

  int playerDamage = 60;
  int RicochetCount = 3;
  int damageToDestructibles = 0;
  double pushForce = 0;  // on what it hits

  void ApplyBoost() override;
  void OnPhysicsStep() override;

 private:
  bool IsThrownBack(const Physics::Hit& hit);
  void DoRicochet(const Physics::Hit& hit);

  int _ricochetsDone = 0;
};

}  // namespace quill
