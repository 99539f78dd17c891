// A volcano that shoots a fireball along its up axis every few seconds. A nearby explosion stops it for a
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
  HitResult Damage(const DamageArgs& hit) override;

  bool IsActive() const { return isActive; }

 private:
  void Wake();
  void Erupt();
  void DeactivateVolcano();

  // --- Called by animation clips
  void Shoot();
  void CheckActive();

  double shootFrequency = 4;  // seconds before the volcano becomes active, and between eruptions
  double shootForce = 30;     // units per second
  double shootCooldown = 5;   // extra seconds before the volcano becomes active after an explosion
  TemplateName fireball;
  bool isActive = false;

  Ref<SceneObject> shootPosition;
  Ref<ParticleSystem> shootParticle, idleParticle, inactiveParticle;
  // Seconds since the volcano last became active or erupted. An explosion sets `waited` to -shootCooldown,
  // so that the volcano rests longer.
  double waited = 0;
};

}  // namespace quill
