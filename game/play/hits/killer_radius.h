// The harm of an explosion: for a moment, a circle that hurts the player, kills enemies and sets off barrels.
// It also describes a hit: whoever hurts an enemy without an explosion hands over one that touches nothing.
#pragma once

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

NAMED_ENUM(KillerType, Regular, Barrel, Nuke, NoPlayerDmg, CannonBall, Grenade, NoEnemyDmg)

class KillerRadius final : public Component {
 public:
  KillerType type = KillerType::Regular;
  int playerDamage = 60;
  int bossDamage = 1;  // common enemies die of any hit

  // A hit to hand to EnemyController::DamageEnemy. It is gone a moment later.
  static KillerRadius& NewKillerRadius(KillerType type, int bossDamage = 1);

  // Hurts the living enemy that an object belongs to, if there is one. `from` is where the hit comes from.
  void HitEnemy(const SceneObject& part, Vec2 bloodPosition, Vec2 from);

  // Before it is switched on.
  void Setup(double radius, KillerType type, int playerDamage, int bossDamage);

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void HitPlayer();

  bool damagedPlayer = false;
};

}  // namespace quill
