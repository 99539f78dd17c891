// A lit lantern that hangs from a beam: from the one that it stands below in the level's text, unless another
// is given. Any touch, any hit or a wild swing puts it out: it drops off its hinges, flickers, and fades away
// some seconds later.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class SpriteRenderer;

class LanternController final : public Component, public IDamageable {
 public:
  static void Describe(Type<LanternController>& type);

  void Extinguish();
  HitAnswer Damage(const DamageArgs& hit) override;

  void OnStart() override;
  void OnContact(const Contact&) override { Extinguish(); }
  void OnPhysicsStep() override;

 private:
  Routine Flicker();
  void Shine(bool on);

  Ref<SpriteRenderer> _light, _fire;
  bool isExtinguished = false;
};

}  // namespace quill
