// A stretched cloth that throws shots back. Its x axis points into the cloth. It is blown away once its
// ground is gone.
#pragma once

#include "engine/object/type.h"
#include "game/play/hits/flight.h"
#include "game/play/level/starts_with_level.h"
#include "game/play/structures/footing.h"

namespace quill {

class Collider;

class Trampoline final : public StartsWithLevel, public ShotDeflector {
 public:
  static void Describe(Type<Trampoline>& type);

  double damping = 0.4;      // fraction of the velocity that is kept
  double bounceForce = 1.2;  // extra speed away from the cloth, as a fraction of the shot's speed
  double multiplier = 1;

  Vec2 GetForce(Vec2 velocity) const;  // the velocity after the bounce
  void Deflect(Flight& flight) const override;

  void OnTrigger(const Trigger& trigger) override;
  void OnPhysicsStep() override;

 private:
  void Init() override;
  bool IsReachedBy(const Flight& flight) const;
  void PushTrampoline() const;
  void ResetState();  // called by animation clips

  Ref<Collider> cloth;
  Footing footing;
  // The cloth's animation. Mutable, because it starts in `Deflect`, which is const.
  mutable int state = 0;                     // number of the latest animation; 0 before the first
  mutable double earliestNextAnimation = 0;  // game time before which no other one starts
};

}  // namespace quill
