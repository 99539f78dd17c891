// A chest that stands in a level: a blast opens it, and what it holds flies to the player.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Chest final : public Component, public IDamageable {
 public:
  HitAnswer Damage(const DamageArgs& hit) override;
  void GetReward();  // once

 private:
  void FlyToPlayer();

  bool opened = false;
};

}  // namespace quill
