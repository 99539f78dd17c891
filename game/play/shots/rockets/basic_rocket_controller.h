// A rocket: turns along its path and bursts on the first thing that counts as a target. Most kinds differ in
// their templates alone.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class BasicRocketController : public ExplosiveProjectile {
 public:
  static void Describe(Type<BasicRocketController>& type);

  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual bool SinksInto(const Collider&) { return false; }  // and stays there instead of bursting

 private:
  void LookAhead();

  double _lookaheadDistance = 0;  // from which it goes off before it touches; 0: it feels its way
  double timeInAir = 0;           // seconds
};

}  // namespace quill
