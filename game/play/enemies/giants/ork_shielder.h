// The dishwasher. He blows up a bubble that bears every hit, walks up to the player and scrubs. When both
// bottles that feed it are broken, it bursts, and he can be hurt.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

class EnemyShield;
class ShieldGenerator;

class OrkShielder final : public LimbedEnemy, public IGroundEnemy {
 public:
  static void Describe(Type<OrkShielder>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void Burn() override;
  void AttackPlayer() override;
  void ThrowWeapon() override;  // he has none: he stops

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override { SetPose("victory"); }
  void Hurt(const DamageArgs& hit) override;
  void DieOf(const DamageArgs& hit) override;

 private:
  void StopShield();

  // --- Called by the clips
  void StartShield();
  void StartWalk();
  void DamagePlayer();
  void StompSound() { PlaySound("Giant_Stomp"_sound); }

  double speed = 1.5;
  Ref<EnemyShield> shield;
  std::vector<Ref<ShieldGenerator>> generators;  // they stay where he wakes
  Ref<SceneObject> triggers;                     // what he feels ahead of him

  bool shieldStarted = false;
  bool isScalded = false;   // feels everything from then on, bubble or not
  bool hasStopped = false;  // there is no way on
};

}  // namespace quill
