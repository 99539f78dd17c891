// What has left play waits out of sight. Once the player has moved on, it goes piece by piece, so that no
// frame has much to destroy.
#pragma once

#include <functional>

namespace quill {

class SceneObject;

namespace CleanUp {

inline constexpr float pauseBetween = 0.005f;  // seconds of game time

// At the next stage change, and at later ones as long as the condition does not hold. The next object waits
// for the given pause.
void AtStageChange(SceneObject& object, std::function<bool(const SceneObject&)> condition = {},
                   float pause = pauseBetween);
// Switches it off until then.
void Park(SceneObject& object);

}  // namespace CleanUp
}  // namespace quill
