// A shot that explodes, once. Its kinds decide when; its template tells what it leaves and what flies out.
#pragma once

#include "game/play/hits/explosion.h"
#include "game/play/shots/projectile.h"
#include "game/play/shots/spray.h"

namespace quill {

class Collider;
class ParticleSystem;

class ExplosiveProjectile : public Projectile, public Explosion {
 public:
  static void Describe(Type<ExplosiveProjectile>& type);

  // As on an impact with that collider. The shot is gone afterwards.
  virtual void Explode(const Collider* other);
  void ShootDown() override { Explode(nullptr); }
  void ApplyBoost() override;

 protected:
  static bool CountsAsTarget(const SceneObject& other);

  Ref<SceneObject> impactSpawnPosition;  // the explosion's middle

 private:
  void LeaveWake();

  TemplateName leaves;  // where it burst: a cloud, a fire
  Spray spray;
  Ref<SceneObject> wake;        // smoke that hangs in the air for a while
  Ref<ParticleSystem> remains;  // below it: what flies off in one piece
  double boost = 1;
  bool isExplosionSpanwed = false;
};

}  // namespace quill
