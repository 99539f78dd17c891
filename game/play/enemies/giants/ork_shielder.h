// The dishwasher, a giant enemy. It inflates a bubble shield that absorbs every hit, walks up to the postman
// and scrubs him. The shield bursts when both bottles that power it are broken. Then hits hurt the enemy, and
// it runs.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

class EnemyShield;
class ShieldGenerator;

class OrkShielder final : public LimbedEnemy, public IGroundEnemy {
 public:
  static void Describe(Type<OrkShielder>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void Burn() override;
  void AttackPlayer() override;
  void ThrowWeapon() override;  // has no weapon to throw, so it only stops walking

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override { SetPose("victory"); }
  void Hurt(const DamageArgs& hit) override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void StopShield();
  bool IsWalking() const { return InPose("walk") || InPose("run"); }

  // --- Called by the clips
  void StartShield();
  void StartWalk();
  void DamagePlayer();
  void StompSound() { PlaySound("Giant_Stomp"_sound); }

  double speed = 1.5, runSpeed = 8.5;  // behind its shield, and without it
  Ref<EnemyShield> shield;
  std::vector<Ref<ShieldGenerator>> generators;  // stay in place when the enemy walks
  Ref<SceneObject> triggers;                     // sensors in front of the enemy

  bool shieldStarted = false;
  bool wasSetOnFire = false;  // once true, the shield no longer protects the enemy
  bool hasStopped = false;    // the way is blocked
};

}  // namespace quill
