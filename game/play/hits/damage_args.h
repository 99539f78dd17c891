// What a hit tells whatever it strikes.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class KillerRadius;

struct DamageArgs {
  int BossDamage = 1;
  int BalkDamage = 1;  // to structures
  Vec2 Point;
  Ref<KillerRadius> Killer;  // may be empty
};

// Everything that can take a hit.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual void Damage(const DamageArgs& args) = 0;
};

}  // namespace quill
