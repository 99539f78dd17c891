// A chest that stands in a level. A blast opens it, and the star in it is the player's.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class StarCollectible;

class Chest final : public Component, public IDamageable {
 public:
  static void Describe(Type<Chest>& type);

  HitAnswer Damage(const DamageArgs& hit) override;
  void GetReward();  // once

 private:
  void Open();
  void HandOut();

  Ref<SceneObject> closed, open;
  Ref<StarCollectible> star;
  bool isOpened = false;
};

}  // namespace quill
