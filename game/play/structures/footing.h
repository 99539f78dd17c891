// For what stands or hangs still, with no body that could fall: tells when earth and pieces no longer hold
// it.
#pragma once

#include <optional>

#include "engine/object/scene_object.h"

namespace quill {

class Footing {
 public:
  bool IsLost(const SceneObject& thing);  // just now

 private:
  std::optional<bool> isHeld;  // some hang in the air from the start
};

}  // namespace quill
