// The data that components receive in contact and trigger callbacks.
#pragma once

#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class SceneObject;
class Collider;
class Body;

// A solid contact. It is reported after the step, to the collider's object and to its body's object.
struct Contact {
  Ref<SceneObject> other;  // object of the other body, or of the other collider if it has no body
  Ref<Collider> collider;  // the receiver's own
  Ref<Collider> otherCollider;
  Ref<Body> otherBody;       // may be empty
  std::vector<Vec2> points;  // may be empty
  Vec2 normal;               // points from the other collider to the receiver's
  Vec2 relativeVelocity;     // velocity of the other minus the receiver's, before the impact
  double speed = 0;          // length of `relativeVelocity`
};

// An overlap with a trigger.
struct Trigger {
  Ref<SceneObject> other;  // object of the other collider
  Ref<Collider> collider;
  Ref<Collider> otherCollider;
};

}  // namespace quill
