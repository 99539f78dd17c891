// How to throw something so that it arrives, under a constant pull.
#pragma once

#include <optional>

#include "engine/data/vec2.h"

namespace quill::Physics2D {

// The launch that arrives after so much time.
Vec2 GetVelocity(Vec2 startPosition, Vec2 targetPosition, double time, Vec2 acceleration);
// The flat launch of a given speed; nothing when the target is out of reach.
std::optional<Vec2> GetFlatVelocity(Vec2 startPosition, Vec2 targetPosition, double speed, Vec2 acceleration);

}  // namespace quill::Physics2D
