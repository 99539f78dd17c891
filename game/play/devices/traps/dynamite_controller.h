// An explosive charge. It explodes when something hits it, or when its fuse has burnt down.
#pragma once

#include "game/play/hits/explosion.h"

namespace quill {

class DynamiteController final : public Component, public IDamageable, public Explosion {
 public:
  void Explode();
  HitResult Damage(const DamageArgs& hit) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  bool hasExploded = false;
};

}  // namespace quill
