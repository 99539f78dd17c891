// A zombie that walks up to the postman without looking where it steps, and strikes. Some zombies stay in
// place, patrol between two marks or push a ram.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

NAMED_ENUM(ZombieType, Standing_1, Standing_2, Standing_3, Standing_4, Crawling)
NAMED_ENUM(ZombieGoal, Free, InPosition, Patrol)

class ZombieWalker final : public LimbedEnemy, public IPlatformEnemy, public IGroundEnemy, public IRamPusher {
 public:
  static void Describe(Type<ZombieWalker>& type);

  void OnChildCollision(const Contact& contact) override;

  void FreeFall() override { LooseFooting(); }
  void LooseFooting() override;
  void Jump() override { LooseFooting(); }
  void AttackPlayer() override;
  void ThrowWeapon() override { Rest(); }  // has no weapon to throw, so it only stops walking
  void SetProtection(bool value) override { hasProtection = value; }
  void AbandonRam(bool throwWeapon) override;

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Burn() override;
  void PoisonDamage() override;
  void ComeApart() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  struct Look;
  const Look& LookForType() const;  // poses and crest for its type

  void Rest();
  void Walk();
  void PushObstacle();
  const char* WalkingPose() const;
  bool HasPassedPatrolLimit() const;
  Routine TurnAround();

  // --- Called by the clips
  void Alerted();
  void DamagePlayer();
  void PushRam();

  ZombieType zombieType = ZombieType::Standing_1;
  ZombieGoal levelState = ZombieGoal::Free;
  double speed = 2.4;
  double delayPartolTime = 1;                    // seconds of rest before a patrolling zombie turns around
  Ref<SceneObject> leftObstacle, rightObstacle;  // the marks between which it patrols
  Ref<SceneObject> triggers;                     // sensors in front of it

  IRam* ram = nullptr;  // the ram that it pushes, or null
  bool isRamAbandoned = false;
};

}  // namespace quill
