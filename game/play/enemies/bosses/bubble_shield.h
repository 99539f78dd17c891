// A bubble that takes one hit for the enemy inside. The protection lasts a moment longer than the bubble.
// Otherwise, the blast that bursts the bubble would hurt the enemy too.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class BubbleShield final : public Component, public IDamageable {
 public:
  static void Describe(Type<BubbleShield>& type);

  Event<> Deactivated;

  void Activate();
  void Deactivate();
  bool IsActive() const { return isActive; }
  bool IsProtecting() const;

  HitResult Damage(const DamageArgs& hit) override;

 private:
  void EnableColliders();  // called by the clip

  bool isActive = false;
  double protectsUntil = 0;  // game time
};

}  // namespace quill
