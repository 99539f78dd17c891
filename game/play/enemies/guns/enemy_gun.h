// A gun on wheels, such as a cannon or a mortar. It stands next to its crew and has a body of its own.
// Explosions, hard hits and falls break it. Its animator has the parameters "Aim" and "Shoot".
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Animator;

class EnemyGun final : public Component, public IDamageable {
 public:
  static void Describe(Type<EnemyGun>& type);

  Event<> broken;
  Ref<Animator> anim;

  const SceneObject& Muzzle() const;
  void Flash() const;  // muzzle flash
  void Break();        // does nothing the second time

  HitResult Damage(const DamageArgs& hit) override;

  void OnCreate() override;
  void OnContact(const Contact& contact) override;

 private:
  double lifePoints = 80;  // each hit subtracts speed × mass
  bool isBroken = false;
};

}  // namespace quill
