// A grenade: spins, bounces, rolls, and explodes when its fuse has run out. While fast, it hurts what it
// hits.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class SpriteRenderer;

class GrenadeController final : public ExplosiveProjectile {
 public:
  static void Describe(Type<GrenadeController>& type);

  double explosiveTime = 3;  // length of the fuse, in seconds
  double killingSpeed = 20;

  GrenadeController() { killerType = KillerType::Grenade; }

  void OnCreate() override;
  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  Routine Flash();
  void Hurt(const SceneObject& other);  // does nothing if the grenade is too slow

  Ref<SpriteRenderer> sprite;
  double timer = 0;
  double rotationSpeed = 0;  // degrees per physics step, until the first impact
  bool hasCollided = false;
};

}  // namespace quill
