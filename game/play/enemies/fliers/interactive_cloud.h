// A cloud that sleeps until a shot or a blast hits it. Then it flies above the postman, strikes him with
// lightning, and for a while destroys all his shots in the air. Afterwards it flies home and wanders about.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Animator;

class InteractiveCloud final : public Component, public IDamageable {
 public:
  static void Describe(Type<InteractiveCloud>& type);

  bool IsAngry() const { return isAngry; }
  void GoToAngryMode();
  HitResult Damage(const DamageArgs& hit) override;

  void OnStart() override;
  void OnContact(const Contact& contact) override;
  void OnParticleHit(SceneObject&) override { GoToAngryMode(); }

 private:
  Routine Rage();
  Routine CalmDown();
  Routine Burn(Ref<SceneObject> shot);
  void StrikePlayer();

  double IdleMoveAreaRadius = 4, IdleMoveSpeed = 1.5;
  double AngryMoveSpeed = 20, AngryDuration = 8;
  int strikeDamage = 20;

  Ref<Animator> _animator;
  Vec2 _initialPosition;
  RoutineHandle mode;
  bool isAngry = false;
  bool _destroyPlayerProjectiles = false;
};

}  // namespace quill
