// The weapon that a dying enemy drops: it sticks in the ground. Disabled while the enemy holds it.
#pragma once

#include "engine/object/type.h"
#include "game/play/shots/sticking_weapon.h"

namespace quill {

class EnemyStaticWeapon final : public StickingWeapon {
 public:
  static void Describe(Type<EnemyStaticWeapon>& type);

  void OnTrigger(const Trigger& trigger) override;

 private:
  bool Holds() const override;

  Ref<SceneObject> arrowHead;  // the weapon's tip
};

}  // namespace quill
