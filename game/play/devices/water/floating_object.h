// A floating object that any hit breaks. Enemies on it die and fall into the water.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class FloatingObject final : public Component, public IDamageable {
 public:
  static void Describe(Type<FloatingObject>& type);

  void Explode();
  HitResult Damage(const DamageArgs& hit) override;
  void OnParticleHit(SceneObject&) override { Explode(); }

 private:
  TemplateName _brokenVfx;
  bool isBroken = false;
};

}  // namespace quill
