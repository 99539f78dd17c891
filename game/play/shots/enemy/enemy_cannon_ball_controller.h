// Ball of cannons and mortars. While fast, it hits enemies in its way too, and hurts the postman once.
// Afterwards it stays in the level until many more have landed.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/enemy_shot.h"

namespace quill {

class Body;

class EnemyCannonBallController final : public Component, public EnemyShot {
 public:
  static void Describe(Type<EnemyCannonBallController>& type);

  void Launch(Vec2 velocity) override;

  void OnFrame() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  bool IsFast() const;
  bool MayHurtPlayer() const;
  void DamagePlayer();
  void StrikeOtherEnemy(const SceneObject& other) const;
  static void RemoveOldestBalls();

  double damageSpeed = 20;
  bool canDealDamage = true;  // false after it has hurt the postman
  bool hasCollided = false;
};

}  // namespace quill
