// What every enemy is: it waits for the level, takes hits, and tells of its death.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "game/projectiles/damage_args.h"

namespace quill {

class EnemyController : public Component, public IDamageable {
 public:
  static void Describe(Type<EnemyController>& type) { type.Field("isOutOfScreen", &EnemyController::isOutOfScreen); }

  Event<> enemyDied;
  // A hit. `from` is where it comes from; there may be no killer.
  virtual void DamageEnemy(Vec2 /*position*/, Vec2 /*from*/, KillerRadius* /*killer*/) {}
  void Damage(const DamageArgs& args) override { DamageEnemy(args.Point, args.Point, nullptr); }

  bool isDead = false;
  bool isOutOfScreen = false;  // stands outside the camera's view
};

}  // namespace quill
