// Slides over the ground ahead of a walking enemy. Where the ground ends or something stands in the way, the
// enemy is told to throw his weapon instead of walking on; the checker is gone then.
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
  virtual bool IsHole() const;
  virtual void StopAtHole();  // after a few more steps, at its edge
  void ThrowWeapon();

  double verticalAllowance = 0.2;
  double initialY = 0;

 private:
  bool LookAhead();  // true once something has stopped it
  bool IsHeldBack() const;

  bool startWithSpears = false;
  double horizontalAllowance = 2.5;
  Ref<EnemyController> enemy;
  Ref<Body> rb;
  double ahead = 0;  // of the enemy
};

// Giants step over more, and a slope doesn't stop them.
class HoleCheckerGiant final : public HoleCheckerTrigger {
 public:
  HoleCheckerGiant() { verticalAllowance = 0.5; }

 protected:
  bool IsHole() const override;
  void StopAtHole() override { ThrowWeapon(); }
};

}  // namespace quill
