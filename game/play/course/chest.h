// A chest in a level. Any hit opens it and gives the player the star inside.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class StarCollectible;

class Chest final : public Component, public IDamageable {
 public:
  static void Describe(Type<Chest>& type);

  HitResult Damage(const DamageArgs& hit) override;
  void GetReward();  // does nothing after the first call

 private:
  void Open();
  void GiveStar();

  Ref<SceneObject> closed, open;
  Ref<StarCollectible> star;
  bool isOpened = false;
};

}  // namespace quill
