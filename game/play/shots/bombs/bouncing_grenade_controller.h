// A bomb that explodes at every impact and when it comes to rest, up to `bounceAmount` times.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class BouncingGrenadeController final : public ExplosiveProjectile {
 public:
  static void Describe(Type<BouncingGrenadeController>& type);

  int bounceAmount = 5;
  bool isSpinning = true;
  TemplateName finalExplosionObj;  // effect of the last explosion; empty: same as the others
  SoundName finalAudioType;

  BouncingGrenadeController() { killerType = KillerType::Grenade; }
  void ApplyBoost() override;
  void Explode(const Collider* other) override;

  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;

 private:
  void Bounce(Vec2 impact);
  void PrepareLastExplosion();
  void ResetExplode() { canExplode = true; }

  int explosionCounts = 0;
  double rotationSpeed = 0;  // degrees per physics step
  bool canExplode = true;
  Vec2 lastPosition;
  int stepsAtRest = 0;
};

}  // namespace quill
