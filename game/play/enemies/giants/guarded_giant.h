// Base class of giants that walk behind a shield, such as a front door or a chopping board. The shield
// absorbs the first hit. The giant sleeps until the player attacks, then walks up to the postman and strikes.
#pragma once

#include "game/play/enemies/limbed_enemy.h"
#include "game/play/enemies/roles.h"

namespace quill {

class GuardedGiant : public LimbedEnemy, public IGroundEnemy {
 public:
  static void Describe(Type<GuardedGiant>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void AttackPlayer() override;
  void ThrowWeapon() override {}

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Burn() override;
  // Most poses exist in two versions, with and without the shield: "walkShield" and "walk".
  void SetPose(std::string_view pose) override;
  bool InPose(std::string_view pose) const override;

  bool HasShield() const { return shield != nullptr; }
  bool IsWalking() const;
  Vec2 FrontFootPosition() const;

  // --- Called by the clips
  virtual void Walk() { SetPose("walk"); }
  void StompSound();

  Ref<SceneObject> triggers;  // sensors in front of it
  Ref<SceneObject> shield, sword;

 private:
  std::string PoseWithoutShield() const;  // the pose's name without the suffix "Shield"
  void DestroyShield(KillerType killerType);
  void BurnShield();
  void LastState();
  void DamagePlayer();

  double speed = 2.5;
  std::string lastState;  // pose before it celebrated; empty if it was still asleep
};

}  // namespace quill
