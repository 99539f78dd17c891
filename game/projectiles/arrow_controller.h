// The arrow of archers and crossbowmen, and the spear of swordsmen. It turns along its path and sticks in the
// ground, in a barrel or in the player. An explosion nearby may shake it loose.
//
//   Placed and turned, with its damage and owner set, it is switched on, then: arrow.Launch(impulse);
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Body;
class Collider;

class ArrowController : public Component {
 public:
  static void Describe(Type<ArrowController>& type);

  int arrowDamage = 10;  // doubled by a hit on the head
  Ref<Component> owner;  // the shooter

  void Launch(Vec2 impulse);
  bool HasCollided() const { return hasCollided; }

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void DamagePlayer(Collider& other);
  virtual void GetParticle(SceneObject& ground);
  void StayInPlayer(Collider& other);  // as a mere picture

 private:
  void StickIn(Collider& other);
  Routine CheckHold();

  Ref<Body> rb;
  Ref<Collider> coll;
  Ref<SceneObject> arrowHead;
  Ref<SceneObject> trail;
  Vec2 oldPosition;             // of the last step
  bool isForceApplied = false;  // in flight
  bool isFirstFrame = true;
  bool hasCollided = false;  // stuck, or was
  bool isChecked = false;    // a test of its hold is under way
};

}  // namespace quill
