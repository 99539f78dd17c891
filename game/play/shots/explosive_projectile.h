// A shot that explodes once. Subclasses decide when; the template names what it leaves behind and what flies
// out of it.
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

  // Explodes as if it had hit `other`, and destroys the shot. Null: without contact.
  virtual void Explode(const Collider* other);
  void ShootDown() override { Explode(nullptr); }
  void ApplyBoost() override;

 protected:
  static bool CountsAsTarget(const SceneObject& other);
  // Keeps a bomb from coming back to the postman, off a wall or down a slope. Call at every physics step
  // after its first impact.
  void SlowReturn();

  Ref<SceneObject> impactSpawnPosition;  // the explosion's center; the shot's position if not set

 private:
  void LeaveSmokeBehind();

  TemplateName leaves;  // created where it exploded, such as a cloud or fire
  Spray spray;
  Ref<SceneObject> wake;        // smoke that stays for a while after the shot is gone
  Ref<ParticleSystem> remains;  // part of `wake`: particles that look like parts of the shot
  double boost = 1;
  bool isExplosionSpanwed = false;
};

}  // namespace quill
