// A shot that explodes, once. Its kinds decide when.
#pragma once

#include "game/play/hits/explosion.h"
#include "game/play/shots/projectile.h"

namespace quill {

class Collider;
class ParticleSystem;

class ExplosiveProjectile : public Projectile, public Explosion {
 public:
  static void Describe(Type<ExplosiveProjectile>& type);

  // As on an impact with that collider. The shot is gone afterwards.
  void Explode(const Collider* other);
  void ApplyBoost() override { Boost(boostPercent); }

 protected:
  KillerType killerType = KillerType::Regular;
  Ref<SceneObject> impactSpawnPosition;  // the explosion's middle

 private:
  void LeaveWake();

  Ref<SceneObject> wake;        // smoke that hangs in the air for a while
  Ref<ParticleSystem> remains;  // below it: what flies off in one piece
  bool isExplosionSpanwed = false;
};

}  // namespace quill
