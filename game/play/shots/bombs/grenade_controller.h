// A grenade: spins, bounces, rolls, and explodes when its fuse has burnt down. While it is fast it hurts what
// it hits.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class SpriteRenderer;

class GrenadeController final : public ExplosiveProjectile {
 public:
  static void Describe(Type<GrenadeController>& type);

  double explosiveTime = 3;  // seconds
  double killingSpeed = 20;

  GrenadeController() { killerType = KillerType::Grenade; }

  void OnCreate() override;
  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  Routine Flash();
  void Hurt(const SceneObject& other);  // while it is fast

  Ref<SpriteRenderer> sprite;
  double timer = 0;
  double rotationSpeed = 0;  // degrees a physics step, until the first impact
  bool hasCollided = false;
};

}  // namespace quill
