// Cuts and heals everything in the scene that is made of destructible pixels.
#pragma once

#include "engine/data/vec2.h"
#include "engine/terrain/stamp_shape.h"

namespace quill {

enum class StampMode { Cut, Heal };

namespace Terrain {

// Presses a shape into every destructible sprite on the layers of the mask (1 << layer). Size is the frame's
// width and height, the angle in degrees. Colliders are right when this returns.
void Stamp(const StampShape& shape, Vec2 centre, Vec2 size, double angle, StampMode mode, unsigned layerMask);

// Reads the pixels alone: unlike a query it can't disturb the solver, and suits whatever is only looked at.
bool IsGroundAt(Vec2 place);

}  // namespace Terrain

}  // namespace quill
