// Makes an enemy's ball explode some time after it was fired.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/explosion.h"

namespace quill {

class EnemyExplosiveCannonBall final : public Component, public Explosion {
 public:
  static void Describe(Type<EnemyExplosiveCannonBall>& type);

  void OnStart() override;

 private:
  void Detonate();

  double timeBeforeExplosion = 3;
};

}  // namespace quill
