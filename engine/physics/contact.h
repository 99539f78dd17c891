// What physics tells a component about a touch.
#pragma once

#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class SceneObject;
class Collider;
class Body;

// A solid contact. It reaches the collider's object and its body's object, after the step.
struct Contact {
  Ref<SceneObject> other;  // holds the other body, or the other collider where there is no body
  Ref<Collider> collider;  // our own
  Ref<Collider> otherCollider;
  Ref<Body> otherBody;       // may be empty
  std::vector<Vec2> points;  // may be empty
  Vec2 normal;               // from the other towards us
  Vec2 relativeVelocity;     // the other's velocity less ours, before the solver changed them
  double speed = 0;          // its length
};

// An overlap with a trigger.
struct Trigger {
  Ref<SceneObject> other;  // holds the other collider itself
  Ref<Collider> collider;
  Ref<Collider> otherCollider;
};

}  // namespace quill
