// A heavy ball that does its damage by the speed of its impact. Fast, it kills and breaks; slow, it only
// rolls.
#pragma once

#include "game/play/hits/damage_args.h"
#include "game/play/shots/projectile.h"

namespace quill {

class PhysicalProjectile : public Projectile {
 public:
  static void Describe(Type<PhysicalProjectile>& type);

  int playerDamage = 60;
  double damageSpeed = 20;                       // above it, the ball harms figures
  double speedMultiplierForConstructions = 0.5;  // structures break above this share of it

  void ApplyBoost() override;

  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual HitAnswer StrikeEnemy(SceneObject& enemy);  // any part of him
  virtual void StructureCollision(const Contact& contact);
  virtual void MoveToLayer(int layer);  // of live or of spent shots

  void SetLayers();
  void KillPlayer();
  void FirstImpact();  // once: a push and a knock
  void Deactivate();   // the shot is over and gone

  double thisFrameSpeed = 0;
  bool hasCollided = false;

 private:
  bool IsFast(const Contact& contact) const;
  void LookAhead();
  void HitGround(const Contact& contact);
  void PlayEnemySound();  // once
  Routine SpareThePlayer();

  Ref<SceneObject> sprite;    // stays upright
  bool canDealDamage = true;  // is on the layer of live shots
  bool groundHit = false;
  bool hasPlayedEnemySound = false;
  bool dealtDamageToPlayer = false;
};

}  // namespace quill
