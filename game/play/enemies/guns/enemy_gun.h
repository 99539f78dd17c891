// A gun on wheels: a cannon or a mortar. It stands on its own feet beside its crew, and breaks in a blast,
// under hard blows or when it falls. Its figure has the barrel's "Aim" and "Shoot".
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
  void Flash() const;  // of the muzzle
  void Break();        // once

  HitAnswer Damage(const DamageArgs& hit) override;

  void OnCreate() override;
  void OnContact(const Contact& contact) override;

 private:
  double lifePoints = 80;  // worn down by speed × mass of what strikes it
  bool isBroken = false;
};

}  // namespace quill
