// Jelly: a group of bodies that keep a common shape. They squash, lean and wobble, then return to that shape.
//
//   "SoftBody": { "radius": 0.5, "mass": 42 }
//
// This object is the center body. Bone1, Bone2 … in its figure become round bodies around it, and their
// positions in the template define the shape. Unless `rolls` is set, the bodies don't rotate, so the jelly
// stands instead of rolling away. If the center body is kinematic, the others follow it.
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

  Ref<SceneObject> figure;  // the child object named "Figure"
  double radius = 0.5;      // of each body
  double mass = 42;         // of all bodies together
  double footing = 4;       // how much heavier low bodies are than high ones
  double friction = 2;      // high, because jelly is sticky
  double bounce = 0;
  double gravityScale = 3.6;
  double wobbles = 4.4;  // per second
  double damping = 0.4;  // 0 wobbles forever, 1 not at all
  bool rolls = false;    // like a ball, instead of staying upright

  const std::vector<Ref<Body>>& Bodies() const { return bodies; }  // the center body first
  const std::vector<Vec2>& RestShape() const { return shape; }     // rest positions in this object's frame

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  void AddBody(SceneObject& bone, double share);
  bool ReadBodiesIfAwake();
  double Roll(Vec2 upright);

  std::vector<Ref<Body>> bodies;
  std::vector<Vec2> shape;

  // State before the current step.
  std::vector<Moved> places;  // their weights add up to 1
  std::vector<Vec2> speeds;   // relative to `speed`
  Vec2 middle, speed;
};

}  // namespace quill
