// A heavy ball that does its damage by the speed of its impact. Fast, it kills and breaks; slow, it only
// rolls.
#pragma once

#include "game/projectiles/projectile.h"

namespace quill {

class CircleCollider;

class PhysicalProjectile : public Projectile {
 public:
  static void Describe(Type<PhysicalProjectile>& type);

  int playerDamage = 60;
  double damageSpeed = 20;                       // above it, the ball harms figures
  double speedMultiplierForConstructions = 0.5;  // structures break above this share of it

  void ApplyBoost() override;

  void OnStart() override;
  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void StructureCollision(const Contact& contact);
  virtual void SetDangerous(bool dangerous);  // moves it to the layer of live or of spent shots
  virtual void KillEnemy(SceneObject& enemy, Vec2 bloodPosition);

  void SetLayers();
  void KillPlayer();
  void PlayEnemySound();  // once
  void FirstImpact();     // once: a push and a knock
  void Deactivate();      // the shot is over and gone
  bool IsFast(const Contact& contact) const;
  bool HasLeftPlayArea() const;

  Ref<SceneObject> sprite;  // stays upright
  Ref<CircleCollider> regularColl;
  bool canDealDamage = true;  // is on the layer of live shots
  bool hasCollided = false;
  double thisFrameSpeed = 0;

 private:
  void LookAhead();
  Routine ResetDealingDamage();

  bool groundHit = false;
  bool hasPlayedEnemySound = false;
  bool dealtDamageToPlayer = false;
};

}  // namespace quill
