// A balloon that keeps its position and carries its share of the object below it. One hit pops it. If it has
// armor, each hit removes a plate instead, and further hits are ignored for a second. Fire and laser beams
// ignore armor.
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

  double carried = 2;  // mass that hangs on the balloon; set by the object below

  void Pop();
  HitResult Damage(const DamageArgs& hit) override;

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
  double load = 0;            // mass that the balloon's lift balances at the moment
  double vulnerableFrom = 0;  // game time before which hits are ignored
  bool isPopped = false;
};

}  // namespace quill
