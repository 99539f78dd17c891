// A small fish, until it is tapped. Then it is a very large one, and rolls over everybody for a while.
#pragma once

#include "game/play/shots/physical_projectile.h"

namespace quill {

class Enemy;

class PufferFishController final : public PhysicalProjectile {
 public:
  static void Describe(Type<PufferFishController>& type);

  double explodeTime = 4;  // seconds that it keeps its air
  Event<> inflatingStarted;

  void ApplyBoost() override;
  bool IsAtWork() const override { return isInflated; }
  void OnCreate() override;
  void ShootDown() override;

 protected:
  HitAnswer Knock(const SceneObject& other, DamageArgs hit) override;

 private:
  void Expand();
  void Swell(double radius);
  void Deflate();
  Routine FloatAway();

  double inflatedMass = 30;
  Ref<SceneObject> small, inflated;
  Ref<SceneObject> _deflateVfx;
  bool isInflated = false;
  std::vector<const Enemy*> survivors;  // have felt it
};

}  // namespace quill
