// Tells what stands or hangs still when nothing holds it any longer.
#pragma once

#include <functional>
#include <optional>

#include "engine/object/scene_object.h"
#include "engine/time/routine.h"

namespace quill {

class Collider;

// For a thing on earth or pieces that has no body to fall with.
class Footing {
 public:
  bool IsLost(const SceneObject& thing);  // just now

 private:
  std::optional<bool> isHeld;  // some hang in the air from the start
};

// Calls back once the earth is gone on which a piece stands, or comes to stand.
Routine WatchStand(Ref<Collider> piece, std::function<void()> lost);
// The same for the earth or the girder that holds what hangs there. From the sky it hangs for good.
Routine WatchHook(Vec2 place, std::function<void()> lost);

}  // namespace quill
