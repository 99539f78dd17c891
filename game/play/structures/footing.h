// Detects when the support of static objects is gone.
#pragma once

#include <functional>
#include <optional>

#include "engine/object/scene_object.h"
#include "engine/time/routine.h"

namespace quill {

class Collider;

// For objects without a body, which can't fall by themselves.
class Footing {
 public:
  bool DetectLoss(const SceneObject& thing);  // true once, right after the support is gone

 private:
  // Unset before the first check. False for objects that float from the start.
  std::optional<bool> wasSupported;
};

// Calls `lost` when the ground below the piece is gone. If the piece doesn't touch ground yet, waits until it
// does.
Routine WatchGroundBelow(Ref<Collider> piece, std::function<void()> lost);
// For something that hangs from `place`: calls `lost` when the ground or girder around `place` is gone. Does
// nothing if there is no ground or girder at the start.
Routine WatchHangingPoint(Vec2 place, std::function<void()> lost);

}  // namespace quill
