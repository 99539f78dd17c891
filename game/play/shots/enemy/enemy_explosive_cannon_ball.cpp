#include "game/play/shots/enemy/enemy_explosive_cannon_ball.h"

#include "engine/object/fields.h"
#include "game/play/hits/enemy_shot.h"

namespace quill {

COMPONENT(EnemyExplosiveCannonBall);

void EnemyExplosiveCannonBall::Describe(Type<EnemyExplosiveCannonBall>& type) {
  type.InheritFrom<Explosion>();
  type.AddFields<&EnemyExplosiveCannonBall::timeBeforeExplosion>();
}

void EnemyExplosiveCannonBall::OnStart() {
  attacker = Get<EnemyShot>()->owner;
  Invoke(&EnemyExplosiveCannonBall::Detonate, timeBeforeExplosion);
}

void EnemyExplosiveCannonBall::Detonate() {
  Burst(Object().Position());
  Object().Destroy();
}

}  // namespace quill
