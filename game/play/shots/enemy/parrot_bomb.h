// The bomb that a pirate parrot carries. Shots and blasts always detonate it. Once armed or dropped, it also
// explodes on contact.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class ParrotBomb final : public ExplosiveProjectile, public IDamageable {
 public:
  void Activate() { isActive = true; }
  void Drop();

  HitResult Damage(const DamageArgs& hit) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  bool isActive = false;
  bool isDropped = false;
};

}  // namespace quill
