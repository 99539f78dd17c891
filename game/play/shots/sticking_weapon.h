// Base of weapons with a tip or blade: they stick in what they hit, and move with it. Nearby explosions may
// shake them loose.
#pragma once

#include <vector>

#include "engine/object/component.h"

namespace quill {

class Collider;
class DestructibleSprite;

class StickingWeapon : public Component {
 public:
  bool HasCollided() const { return hasCollided; }  // true from the first hit on, even if it has come loose

 protected:
  void StickIn(SceneObject& other);
  void HurtPlayer(Collider& limb, int damage, Component* attacker);  // hurts the postman and sticks in him
  // At the end of the frame, lets the weapon fall if it no longer sticks in anything.
  void ScheduleFallIfLoose();
  virtual bool Holds() const = 0;

  bool hasCollided = false;

 private:
  static void RemoveOldestWeapons(const SceneObject& holder);
  void OnGroundCut(const Rect& crater);
  void ReattachToPiece(const std::vector<Ref<DestructibleSprite>>& pieces);
  Routine BreakOnGround();
  Routine FallIfLoose();

  bool isFallCheckScheduled = false;
};

}  // namespace quill
