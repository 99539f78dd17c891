// Delayed destruction of objects that have left play. They are destroyed one by one after the next stage
// change, so that no single frame takes long.
#pragma once

#include <functional>

namespace quill {

class SceneObject;

namespace CleanUp {

inline constexpr float pauseBetween = 0.005f;  // seconds of game time

// Destroys the object at the next stage change for which `condition` is true. `pause` is the delay until the
// next object is destroyed.
void AtStageChange(SceneObject& object, std::function<bool(const SceneObject&)> condition = {},
                   float pause = pauseBetween);
// Deactivates the object at once and destroys it at the next stage change.
void Park(SceneObject& object);

}  // namespace CleanUp
}  // namespace quill
