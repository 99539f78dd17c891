// Powers the cables that are plugged into it. Hits break it, and so does being pushed from its position.
#pragma once

#include "engine/object/event.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class PowerGenerator final : public StartsWithLevel, public IDamageable {
 public:
  Event<> generatorBroken;

  void BreakGenerator();
  HitResult Damage(const DamageArgs& hit) override;
  void OnFrame() override;

 private:
  void Init() override;
  void FlyApart();
  void FadeAway();

  Vec2 initialPosition;
  bool isBroken = false;
};

}  // namespace quill
