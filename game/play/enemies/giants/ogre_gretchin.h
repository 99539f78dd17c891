// The ogre, behind somebody's front door. He sleeps until the player attacks, walks up to him and strikes, or
// throws axes where the ground won't carry him. The first hit breaks the door.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/gretchin.h"
#include "game/play/enemies/marksman.h"
#include "game/play/enemies/roles.h"

namespace quill {

NAMED_ENUM(GiantGoal, Free, InPosition)

class OgreGretchin final : public Gretchin, public IGroundEnemy {
 public:
  static void Describe(Type<OgreGretchin>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void Die(const DamageArgs& hit) override;
  void OnChildCollision(const Contact& contact) override;
  void AttackPlayer() override;
  void ThrowWeapon() override;

 protected:
  void Init() override;
  void EnemyFixedUpdate() override;
  void OnAlert() override;
  void Celebrate() override;
  void Hurt(const DamageArgs& hit) override;
  void Burn() override;
  // Most poses come in two kinds, with the door and without: "walkShield" and "walk".
  void SetPose(std::string_view pose) override;
  bool InPose(std::string_view pose) const override;

 private:
  std::string Activity() const;  // his pose, door or not
  bool HasShield() const { return shield != nullptr; }
  void DestroyShield(KillerType killerType);
  void BurnShield();
  void DropShieldAndSword();

  // --- Called by the clips
  void Walk();
  void LastState() { SetPose(lastState); }
  void DamagePlayer();
  void BeginThrowAxe();
  void ThrowAxe();
  void StompSound();

  GiantGoal levelState = GiantGoal::Free;
  double speed = 2.5;
  ThrowForce throwForce;
  TemplateName swordPrefab, axePrefab;
  Ref<SceneObject> triggers;  // what he feels ahead of him

  Ref<SceneObject> shield, sword;
  std::string lastState;   // before he rejoiced, if he was awake
  bool isThrower = false;  // there is no way to the player
  bool hasFallen = false;  // dead, to the ground
};

}  // namespace quill
