// A rocket: points in its direction of flight, and explodes on contact with the first target. Most kinds
// differ in their templates only.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class BasicRocketController : public ExplosiveProjectile {
 public:
  static void Describe(Type<BasicRocketController>& type);

  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual bool TrySinkInto(const Collider&) { return false; }  // true if the target swallows the rocket

 private:
  void ExplodeIfTargetIsAhead();

  double _lookaheadDistance = 0;  // distance at which it explodes ahead of a target; 0: on contact
  double timeInAir = 0;           // seconds
};

}  // namespace quill
