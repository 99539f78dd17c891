// For what stands or hangs still, with no body that could fall: tells when earth and pieces no longer hold
// it.
#pragma once

#include <functional>
#include <optional>

#include "engine/object/scene_object.h"
#include "engine/time/routine.h"

namespace quill {

class Footing {
 public:
  bool IsLost(const SceneObject& thing);  // just now

 private:
  std::optional<bool> isHeld;  // some hang in the air from the start
};

// Calls back once the earth or the girder is gone that holds what hangs there. From the sky it hangs for
// good.
Routine WatchHook(Vec2 place, std::function<void()> lost);

}  // namespace quill
