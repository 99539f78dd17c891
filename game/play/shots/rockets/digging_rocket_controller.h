// Burrows through the ground that it meets, slowly and nose first, and bursts when its time is up or when it
// has come out and finds no more.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class DiggingRocketController : public BasicRocketController {
 public:
  static void Describe(Type<DiggingRocketController>& type);

  double groundsDurability = 1;    // that a second underground costs
  double diggingDurability = 4;    // seconds underground
  double groundDiggingSpeed = 60;  // ten times its pace
  double concreteDiggingSpeed = 30;
  double explodeTimerOnExit = 0.35;  // seconds

  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  static bool CanDig(const SceneObject& other);
  void Dig();  // from here on, the way that it flies
  void CutHole(Vec2 at, int layer) const;
  bool IsDigging() const { return isDigging; }

 private:
  Routine Burrow();
  int SoilAhead() const;  // the layer of the ground at its nose; -1: none
  void Cut(int soil) const;
  void GoUnder(bool under);

  StampShape diggingShape;
  double digSize = 2;
  Ref<SceneObject> coll;  // its nose
  bool isDigging = false;
};

}  // namespace quill
