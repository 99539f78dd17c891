// A burning lantern. It hangs from the beam that is its parent in the level. Without such a parent, it hangs
// from the body set in its HingeJoint. Any contact, hit or fast swing puts the lantern out: it falls,
// flickers, and fades out after some seconds.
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
  HitResult Damage(const DamageArgs& hit) override;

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
