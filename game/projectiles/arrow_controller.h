// The arrow of archers and crossbowmen, and the spear of swordsmen. It turns along its path and sticks in the
// ground, in a barrel or in the player. An explosion nearby may shake it loose.
//
//   Placed, with its damage and owner set, it is switched on, then: arrow.Launch(impulse);
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Body;
class Collider;

class ArrowController : public Component {
 public:
  static void Describe(Type<ArrowController>& type);

  int arrowDamage = 10;  // a hit on the head counts double
  Ref<Component> owner;  // the shooter

  void Launch(Vec2 impulse);
  bool HasCollided() const { return hasCollided; }

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void DamagePlayer(Collider& other);
  virtual void GetParticle(SceneObject& ground);

 private:
  void StickIn(SceneObject& other);
  void Land(SceneObject& other);
  Vec2 Tip() const;
  Routine CheckHold();

  Ref<Body> rb;
  Ref<Collider> coll;
  Ref<SceneObject> arrowHead;
  Ref<SceneObject> trail;
  bool isForceApplied = false;  // in flight
  bool hasCollided = false;     // stuck, or was
  bool isChecked = false;       // a test of its hold is under way
};

}  // namespace quill
