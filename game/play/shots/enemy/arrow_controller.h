// Arrow of archers and crossbowmen, and spear of swordsmen. Points in its direction of flight, and sticks in
// the ground, in barrels and in the postman. Nearby explosions may shake it loose.
#pragma once

#include "engine/object/type.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/sticking_weapon.h"

namespace quill {

class Body;
class Collider;

class ArrowController : public StickingWeapon, public EnemyShot {
 public:
  static void Describe(Type<ArrowController>& type);

  void Launch(Vec2 velocity) override;

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void DamagePlayer(Collider& other);
  virtual void GetParticle(SceneObject& ground);

 private:
  void EndFlight();
  Vec2 Tip() const;
  bool Holds() const override;

  Ref<Body> rb;
  Ref<Collider> coll;
  Ref<SceneObject> arrowHead;
  Ref<SceneObject> trail;
  bool isForceApplied = false;  // true during the flight
};

}  // namespace quill
