// A grenade: spins, bounces, rolls, and explodes when its fuse has burnt down. While it is fast it hurts what
// it hits.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class AudioSource;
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
  void OnDisable() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  bool IsFastSpeed() const { return thisFrameSpeed >= killingSpeed; }
  void SetLayers();
  Routine Flash();
  void WoodCollision(SceneObject& other);
  void StoneCollision(SceneObject& other);
  bool PunchThrough(SceneObject& other) const;
  Routine Rest();

  Ref<AudioSource> fuseBurning;
  Ref<SpriteRenderer> sprite;
  double timer = 0;
  double rotationSpeed = 0;  // degrees a physics step, until the first impact
  double thisFrameSpeed = 0;
  bool hasCollided = false;
  bool dealtDamage = false;   // a moment ago
  bool canDealDamage = true;  // is on the layer of live shots
};

}  // namespace quill
