// The ogre, behind somebody's front door. He sleeps until the player attacks, walks up to him and strikes, or
// throws axes where the ground won't carry him. The first hit breaks the door, two more kill him.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/gretchin.h"
#include "game/play/enemies/roles.h"

namespace quill {

class SwordController;
enum class KillerType;

NAMED_ENUM(GiantGoal, Free, InPosition)

class OgreGretchin final : public Gretchin, public IGroundEnemy, public IBossEnemy {
 public:
  static void Describe(Type<OgreGretchin>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void Die(Vec2 position, Vec2 direction, bool diedInAir, SkeletonType skeletonType) override;
  void OnChildCollision(const Contact& contact) override;
  void AttackPlayer() override;
  void ThrowWeapon() override;

 protected:
  void Init() override;
  void EnemyUpdate() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  int IdlePose() const override;
  bool IsAsleep() const override;
  void Celebrate() override;
  void Burn() override;
  void PoisonDamage() override;

 private:
  bool HasShield() const { return shield != nullptr; }
  void DestroyShield(KillerType killerType);
  void BurnShield();
  void ReceiveDamage(int damage, SkeletonType skeletonType);
  void StrikeByLightning(SkeletonType skeletonType);
  void ResetLightning();
  void ResetDamage() { canReceiveDamage = true; }
  void DropShieldAndSword();
  double FlightTime(Vec2 start, Vec2 velocity) const;  // until the axe lands, 0 when it doesn't

  // --- Called by the clips
  void Walk();
  void ShieldLost();
  void LastState() { state = lastState; }
  void DamagePlayer();
  void BeginThrowAxe();
  void ThrowAxe();
  void StompSound();

  int healthPoints = 100;
  GiantGoal levelState = GiantGoal::Free;
  double speed = 2.5;
  double minMissForce = 30, maxMissForce = 44;
  double minForce = 30, maxForce = 44;
  TemplateName swordPrefab, axePrefab;
  Ref<SceneObject> triggers;  // what he feels ahead of him

  Ref<SceneObject> shield, sword;
  Ref<SwordController> currentAxe;
  int lastState = 0;          // before he rejoiced
  double shieldAimTimer = 0;  // seconds that he still misses his door
  bool isThrower = false;     // there is no way to the player
  bool canReceiveDamage = true;
  bool isStruckByLighting = false;
  bool hasFallen = false;  // dead, to the ground
};

}  // namespace quill
