// A billiard ball: it kills on its way, and whatever holds throws it back, a few times.
#pragma once

#include "engine/physics/queries.h"
#include "game/play/shots/projectile.h"

namespace quill {

class BountyBullet final : public Projectile {
 public:
  static void Describe(Type<BountyBullet>& type);

  int playerDamage = 60;
  static constexpr int usualRicochets = 3;
  int RicochetCount = usualRicochets;
  int damageToDestructibles = 0;
  double pushForce = 0;  // on what it hits

  void ApplyBoost() override;
  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  bool IsThrownBack(const Physics::Hit& hit);
  bool CheckTargetAtLine();
  bool DoRicochet(const Physics::Hit& hit);  // false when that was its end

  int _ricochetsDone = 0;
  bool isSwallowed = false;    // by a jelly, in which its picture stays
  bool hasHurtPlayer = false;  // once is enough: behind him there is often a wall
};

}  // namespace quill
