// A volcano: it spits a fireball up its own axis every few seconds, until a blast nearby puts it out for a
// while.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class ParticleSystem;

class VolcanoFireball final : public Component, public IDamageable {
 public:
  static void Describe(Type<VolcanoFireball>& type);

  void OnStart() override;
  void OnFrame() override;
  HitAnswer Damage(const DamageArgs& hit) override;

  bool IsActive() const { return isActive; }

 private:
  void Wake();
  void Erupt();
  void DeactivateVolcano();

  // --- Called by the clips
  void Shoot();
  void CheckActive();

  double shootFrequency = 4;  // seconds from one eruption to the next, and of sleep before it wakes
  double shootForce = 30;     // units a second
  double shootCooldown = 5;   // seconds that a blast adds to its sleep
  TemplateName fireball;
  bool isActive = false;

  Ref<SceneObject> shootPosition;
  Ref<ParticleSystem> shootParticle, idleParticle, inactiveParticle;
  double waited = 0;  // since it woke, erupted or fell asleep
};

}  // namespace quill
