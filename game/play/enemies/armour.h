// A piece of armor worn by an enemy. It blocks every hit; only flames are passed on to the wearer.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Armour final : public Component, public IDamageable {
 public:
  HitResult Damage(const DamageArgs&) override { return HitResult::Stopped; }
  void OnParticleHit(SceneObject& flames) override;
};

}  // namespace quill
