// The harm of an explosion: for a moment, a circle that hurts the player, kills enemies and sets off barrels.
// It also describes a hit: whoever hurts an enemy without an explosion hands over one that touches nothing.
#pragma once

#include <vector>

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Collider;

NAMED_ENUM(KillerType, Regular, Barrel, Nuke, NoPlayerDmg, CannonBall, Grenade, NoEnemyDmg)

class KillerRadius final : public Component {
 public:
  static void Describe(Type<KillerRadius>& type);

  KillerType type = KillerType::Regular;
  int playerDamage = 60;
  int bossDamage = 1;  // common enemies die of any hit

  // A hit to hand to EnemyController::DamageEnemy. It is gone a moment later.
  static KillerRadius& NewKillerRadius(KillerType type, int bossDamage = 1);

  // Before it is switched on.
  void Setup(double radius, KillerType type, int playerDamage, int bossDamage);

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void Remove();
  void HitEnemy(SceneObject& enemy, Vec2 bloodPosition);
  void HitPlayer();

  std::vector<Ref<Collider>> collidersDetected;
  bool damagedPlayer = false;
};

}  // namespace quill
