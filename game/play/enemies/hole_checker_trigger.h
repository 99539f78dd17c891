// A probe that slides over the ground ahead of a walking enemy. At a hole or an obstacle it makes the enemy
// throw its weapon instead of walking on, and destroys itself.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Body;
class EnemyController;

class HoleCheckerTrigger : public Component {
 public:
  static void Describe(Type<HoleCheckerTrigger>& type);

  void OnStart() override;
  void OnPhysicsStep() override;
  void OnFrame() override;
  void OnContact(const Contact& contact) override;

 protected:
  virtual bool IsAtHole() const;
  virtual void OnHoleReached();  // by default, the enemy walks to the edge, then throws its weapon
  void ThrowWeapon();

  double verticalAllowance = 0.2;
  double initialY = 0;

 private:
  bool StopIfBlocked();  // true if the way is blocked
  bool IsAtObstacle() const;

  bool startWithSpears = false;
  double horizontalAllowance = 2.5;
  Ref<EnemyController> enemy;
  Ref<Body> rb;
  double ahead = 0;  // x offset from the enemy
};

// For giants: allows higher steps and ignores slopes.
class HoleCheckerGiant final : public HoleCheckerTrigger {
 public:
  HoleCheckerGiant() { verticalAllowance = 0.5; }

 protected:
  bool IsAtHole() const override;
  void OnHoleReached() override { ThrowWeapon(); }
};

}  // namespace quill
