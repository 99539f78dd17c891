// The ball of cannons and mortars. As long as it is fast, it strikes whoever stands in its way, friend or
// enemy, and hurts the player once. Then it lies there, until many more have come down.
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
  void StrikeEnemy(const SceneObject& other) const;
  static void ThinOut();

  double damageSpeed = 20;
  bool canDealDamage = true;  // to the player
  bool hasCollided = false;
};

}  // namespace quill
