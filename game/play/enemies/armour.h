// Stops whatever strikes it, so that its wearer feels nothing of it. Only flames get through.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Armour final : public Component, public IDamageable {
 public:
  HitAnswer Damage(const DamageArgs&) override { return HitAnswer::Stopped; }
  void OnParticleHit(SceneObject& flames) override;
};

}  // namespace quill
