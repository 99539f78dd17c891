// A fish in the line of fire. As long as it lives, it leaps out of the water, over its top and back in, and
// takes any shot that it meets. No stage waits for its death.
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

  HitAnswer Damage(const DamageArgs& hit) override;
  void OnPhysicsStep() override;
  void OnContact(const Contact&) override { isTumbling = true; }
  void OnTrigger(const Trigger& trigger) override;
  void OnTriggerExit(const Trigger& trigger) override;

 protected:
  void Init() override;

 private:
  void Begin();
  Routine Logic();
  bool IsLeaping() const;
  void Die();

  Ref<SceneObject> _jumHeight;  // the top
  double _jumpRate = 1;         // seconds in the water
  double _speed = 60;           // the straight way to the top, divided by the time there
  TemplateName _deathParticles;

  RoutineHandle leaps;
  bool isTumbling = false;  // it has struck something
};

}  // namespace quill
