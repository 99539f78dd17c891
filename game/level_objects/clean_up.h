// What has left play waits out of sight. Once the player has moved on, it goes piece by piece, so that no
// frame has much to destroy.
#pragma once

#include <functional>

#include "engine/data/vec2.h"

namespace quill {

class SceneObject;

namespace CleanUp {

// At the next stage change, and at later ones as long as the condition does not hold.
void AtStageChange(SceneObject& object, std::function<bool(const SceneObject&)> condition = {});
// Moves it far away and switches it off until then.
void Park(SceneObject& object, Vec2 place);

}  // namespace CleanUp
}  // namespace quill
