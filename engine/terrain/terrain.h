// Cuts and restores all destructible sprites in the scene.
#pragma once

#include "engine/data/vec2.h"
#include "engine/terrain/stamp_shape.h"

namespace quill {

enum class StampMode { Cut, Heal };

namespace Terrain {

// Applies a shape to every destructible sprite on the layers in `layerMask` (1 << layer). `size` is the width
// and height of the shape's frame, `angle` is in degrees. Colliders are up to date when this returns.
void ApplyStamp(const StampShape& shape, Vec2 center, Vec2 size, double angle, StampMode mode,
                unsigned layerMask);

// Reads only the pixels. Unlike a physics query it can't affect the simulation, so visual effects can use it.
bool IsGroundAt(Vec2 position);

}  // namespace Terrain

}  // namespace quill
