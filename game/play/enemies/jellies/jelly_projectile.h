// A blob of jelly that leaves a stain on the rock that it hits.
#pragma once

#include "game/play/enemies/jellies/jelly_stain.h"
#include "game/play/shots/enemy/enemy_fireball.h"

namespace quill {

class JellyProjectile final : public EnemyFireball {
 public:
  static void Describe(Type<JellyProjectile>& type);

 private:
  void GetEffects(SceneObject& other) override;

  JellyType type = JellyType::Green;
};

}  // namespace quill
