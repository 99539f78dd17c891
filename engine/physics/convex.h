// Cuts outlines into convex pieces, the only filled shapes that the solver knows.
#pragma once

#include <vector>

#include "engine/data/vec2.h"

namespace quill {

using Outline = std::vector<Vec2>;

inline constexpr int mostCorners = 8;  // of a convex piece

double SignedArea(const Outline& outline);  // above 0 when counter-clockwise

// Counter-clockwise pieces of at most `mostCorners` corners, without slivers. Any winding will do.
std::vector<Outline> ConvexPieces(const Outline& outline);

}  // namespace quill
