// A fish in the line of fire. It keeps leaping out of the water and back in, and blocks any shot that it
// meets. A stage can be cleared while it is alive.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"
#include "game/play/devices/water/water.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class FishJumper final : public StartsWithLevel, public IDamageable, public ISkipWaterBuoyancy {
 public:
  static void Describe(Type<FishJumper>& type);

  HitResult Damage(const DamageArgs& hit) override;
  void OnPhysicsStep() override;
  void OnContact(const Contact&) override { isTumbling = true; }
  void OnTrigger(const Trigger& trigger) override;
  void OnTriggerExit(const Trigger& trigger) override;

 protected:
  void Init() override;

 private:
  void StartLeaping();
  Routine Logic();
  bool IsLeaping() const;
  double AngleInFlight(Vec2 velocity) const;
  void Die();

  Ref<SceneObject> _jumHeight;  // highest point of the leap
  double _jumpRate = 1;         // seconds in the water between leaps
  double _speed = 60;           // straight distance to the highest point, divided by the time to get there
  TemplateName _deathParticles;

  RoutineHandle leaps;
  bool isTumbling = false;  // it has hit something in this leap
};

}  // namespace quill
