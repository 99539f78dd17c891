// What all weapons with a tip or an edge have in common: they stick in what they hit, and move with it. An
// explosion nearby may shake them loose.
#pragma once

#include <vector>

#include "engine/object/component.h"

namespace quill {

class Collider;
class DestructibleSprite;

class StickingWeapon : public Component {
 public:
  bool HasCollided() const { return hasCollided; }  // stuck, or was

 protected:
  void StickIn(SceneObject& other);
  void HurtPlayer(Collider& limb, int damage, Component* attacker);  // and stay on him
  void TestHold();                                                   // after the explosion has done its work
  virtual bool Holds() const = 0;

  bool hasCollided = false;

 private:
  static void ThinOut(const SceneObject& holder);
  void TestHoldIn(const Rect& crater);
  void GoWithPiece(const std::vector<Ref<DestructibleSprite>>& pieces);
  Routine BreakUnderHim();
  Routine CheckHold();

  bool isChecked = false;  // a test is under way
};

}  // namespace quill
