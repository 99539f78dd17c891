// Sprite of a shot that a jelly has swallowed: it sinks into the jelly and shows through behind the face.
// Each jelly keeps the last eight.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Collider;

class SwallowedShot final : public Component {
 public:
  static void Sink(SceneObject& picture, const Collider& jelly);

 private:
  static void RemoveOldest(const SceneObject& eater);

  double since = 0;  // game time
};

}  // namespace quill
