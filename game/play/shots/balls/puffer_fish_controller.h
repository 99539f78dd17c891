// A small fish that inflates when the player taps. Inflated, it crushes whatever it rolls over for a few
// seconds.
#pragma once

#include "game/play/shots/physical_projectile.h"

namespace quill {

class Enemy;

class PufferFishController final : public PhysicalProjectile {
 public:
  static void Describe(Type<PufferFishController>& type);

  double explodeTime = 4;  // seconds that it stays inflated
  Event<> inflatingStarted;

  void ApplyBoost() override;
  bool MayStillHit() const override { return isInflated; }
  void OnCreate() override;
  void ShootDown() override;

 protected:
  HitResult StrikeUnlessJustStruck(const SceneObject& other, DamageArgs hit) override;

 private:
  void Expand();
  void Swell(double radius);
  void Deflate();
  Routine FloatAway();

  double inflatedMass = 30;
  Ref<SceneObject> small, inflated;
  Ref<SceneObject> _deflateVfx;
  bool isInflated = false;
  std::vector<const Enemy*> survivors;  // were hurt once and aren't hurt again
};

}  // namespace quill
