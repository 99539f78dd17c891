// Digs slowly through the ground, and explodes when its time is up, or shortly after it has come out again.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class DiggingRocketController : public BasicRocketController {
 public:
  static void Describe(Type<DiggingRocketController>& type);

  double groundsDurability = 1;    // durability lost per second underground
  double diggingDurability = 4;    // initial durability; the rocket explodes when it is used up
  double groundDiggingSpeed = 60;  // tenths of a unit per second
  double concreteDiggingSpeed = 30;
  double explodeTimerOnExit = 0.35;  // seconds

  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  static bool CanDigThrough(const SceneObject& other);
  void Dig();  // starts to dig in the direction of flight
  void CutHole(Vec2 at, int layer) const;
  bool IsDigging() const { return isDigging; }

 private:
  Routine Burrow();
  const Collider* GroundAhead() const;  // the ground at its nose, or null
  void Cut(int soil) const;
  void SetUnderground(bool underground);

  StampShape diggingShape;
  double digSize = 2;
  Ref<SceneObject> coll;  // position of its nose
  bool isDigging = false;
};

}  // namespace quill
