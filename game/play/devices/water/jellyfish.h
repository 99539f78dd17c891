// A floating jelly that throws shots back. It dies after a few hits, but cannonballs do no damage.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Jellyfish final : public Component, public IDamageable {
 public:
  static void Describe(Type<Jellyfish>& type);

  HitResult Damage(const DamageArgs& hit) override;
  void OnContact(const Contact& contact) override;
  void OnParticleHit(SceneObject&) override { Die(); }

 private:
  void Wobble(Vec2 touched);
  void Die();

  TemplateName _hitParticlesPrefab, _deathParticles;
  int healthPoints = 3;
  double ignoresContactsUntil = 0;  // game time
};

}  // namespace quill
