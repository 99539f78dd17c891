// Jelly: bodies that keep a common shape, and squash, lean and wobble on the way back to it.
//
//   "SoftBody": { "radius": 0.5, "mass": 42 }
//
// This object is the middle of the lump. Bone1, Bone2 … in its figure become round bodies around it; where
// they stand in the template is the shape. They don't turn by themselves, so that the lump stands and does
// not roll away. A kinematic middle carries the rest along.
#pragma once

#include <vector>

#include "engine/data/best_fit.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Body;

class SoftBody final : public Component {
 public:
  static void Describe(Type<SoftBody>& type);

  Ref<SceneObject> figure;  // the child of that name
  double radius = 0.5;      // of each
  double mass = 42;         // of all together
  double footing = 4;       // how much heavier what lies low is than what lies high
  double friction = 2;      // sticky
  double bounce = 0;
  double gravityScale = 3.6;
  double wobbles = 4.4;  // a second
  double damping = 0.4;  // 0 wobbles for ever, 1 not once
  bool rolls = false;    // like a ball, instead of staying upright

  const std::vector<Ref<Body>>& Bodies() const { return bodies; }  // the middle first
  const std::vector<Vec2>& Shape() const { return shape; }  // where they belong, in this object's frame

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  void Furnish(SceneObject& bone, double share);
  bool Look();
  double Roll(Vec2 upright);

  std::vector<Ref<Body>> bodies;
  std::vector<Vec2> shape;

  // As they are before a step.
  std::vector<Moved> places;  // weights add up to 1
  std::vector<Vec2> speeds;   // against the whole
  Vec2 middle, speed;
};

}  // namespace quill
