// What a pirate parrot carries. A shot or a blast always sets it off; once it is armed or falls, whatever it
// touches does.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class ParrotBomb final : public ExplosiveProjectile, public IDamageable {
 public:
  void Activate() { isActive = true; }
  void Drop();

  HitAnswer Damage(const DamageArgs& hit) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  bool isActive = false;
  bool isDropped = false;
};

}  // namespace quill
