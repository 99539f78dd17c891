// A grenade: spins, bounces, rolls, and explodes when its fuse has burnt down. While it is fast it hurts what
// it hits.
#pragma once

#include "game/projectiles/explosive_projectile.h"

namespace quill {

class AudioSource;
class Animator;
class SpriteRenderer;

class GrenadeController : public ExplosiveProjectile {
 public:
  static void Describe(Type<GrenadeController>& type);

  double explosiveTime = 3;  // seconds
  double killingSpeed = 20;

  bool IsFastSpeed() const { return thisFrameSpeed >= killingSpeed; }

  GrenadeController() { killerType = KillerType::Grenade; }

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnDisable() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void SetupFuse();
  Routine Flash();
  void SetLayers();
  void BurnDown();
  void WoodCollision(Collider& other);
  void StoneCollision(Collider& other);
  void KillEnemy(Collider& enemy);
  void KillPlayer();
  Routine ResetDealingDamage();

  Ref<Animator> fuse;  // without one the grenade flashes
  Ref<AudioSource> fuseBurning;
  Ref<SpriteRenderer> sprite;
  Ref<Collider> coll;
  double timer = 0;
  double rotationSpeed = 0;  // degrees a physics step, until the first impact
  double thisFrameSpeed = 0;
  bool hasCollided = false;
  bool dealtDamage = false;
  bool canDealDamage = true;
};

}  // namespace quill
