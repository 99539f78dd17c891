// A giant on foot, behind something that bears the first hit: a front door, a chopping board. He sleeps until
// the player attacks, walks up to him and strikes until he is dead.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

class GuardedGiant : public LimbedEnemy, public IGroundEnemy {
 public:
  static void Describe(Type<GuardedGiant>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void AttackPlayer() override;
  void ThrowWeapon() override {}

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Burn() override;
  // Most poses come in two kinds, with the shield and without: "walkShield" and "walk".
  void SetPose(std::string_view pose) override;
  bool InPose(std::string_view pose) const override;

  bool HasShield() const { return shield != nullptr; }
  bool IsWalking() const;
  Vec2 ForwardFoot() const;

  // --- Called by the clips
  virtual void Walk() { SetPose("walk"); }
  void StompSound();

  Ref<SceneObject> triggers;  // what he feels ahead of him
  Ref<SceneObject> shield, sword;

 private:
  std::string Activity() const;  // his pose, shield or not
  void DestroyShield(KillerType killerType);
  void BurnShield();
  void LastState() { SetPose(lastState); }
  void DamagePlayer();

  double speed = 2.5;
  std::string lastState;  // before he rejoiced, if he was awake
};

}  // namespace quill
