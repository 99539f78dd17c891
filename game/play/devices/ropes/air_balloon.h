// Keeps the height at which the level put it, with its share of what hangs on it. The first hit pops it; one
// in armour loses a plate first, and feels no more for a second. Fire and a beam mind no armour.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Body;

class AirBalloon final : public Component, public IDamageable {
 public:
  static void Describe(Type<AirBalloon>& type);

  double carried = 2;  // mass; whatever hangs on it sets that

  void Pop();
  HitAnswer Damage(const DamageArgs& hit) override;

  void OnStart() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;
  void OnParticleHit(SceneObject&) override { Pop(); }

 private:
  void LoseArmour();

  TemplateName _popVfx;
  std::vector<Ref<Body>> _armour;

  Vec2 home;
  double load = 0;       // mass that it feels
  double hurtsFrom = 0;  // game time
  bool isPopped = false;
};

}  // namespace quill
