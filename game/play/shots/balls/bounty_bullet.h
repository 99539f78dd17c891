// A billiard ball: passes through what it kills, and bounces off obstacles a few times.
#pragma once

#include "engine/physics/queries.h"
#include "game/play/shots/projectile.h"

namespace quill {

class BountyBullet final : public Projectile {
 public:
  static void Describe(Type<BountyBullet>& type);

  int playerDamage = 60;
  static constexpr int defaultRicochets = 3;
  int RicochetCount = defaultRicochets;
  int damageToDestructibles = 0;
  double pushForce = 0;  // impulse on the objects it hits

  void ApplyBoost() override;
  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  bool HitTarget(const Physics::Hit& hit);  // true if the ball bounces off
  bool CheckTargetAtLine();
  bool DoRicochet(const Physics::Hit& hit);  // false if the ball has no bounces left and ends

  int _ricochetsDone = 0;
  bool isSwallowed = false;    // by a jelly, in which the ball's sprite stays visible
  bool hasHurtPlayer = false;  // avoids hurting the postman again after a bounce behind him
};

}  // namespace quill
