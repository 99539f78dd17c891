// Cuts polygons into convex ones, as physics wants them.
#pragma once

#include <span>
#include <vector>

#include "engine/data/polygon.h"

namespace quill {

inline constexpr int cornersOfAPiece = 8;  // at most

// Numbers of a piece's corners in a shared list of points.
using Corners = std::vector<int>;

// Triangles that fill the loops: outlines counter-clockwise, holes clockwise. Their corners count through all
// points of the loops in order.
std::vector<Corners> Triangulate(std::span<const Polygon> loops);

// Joins pieces over their longest shared sides while they stay convex.
std::vector<Corners> MergeToConvex(std::span<const Vec2> points, std::vector<Corners> pieces);

// Both in one: convex polygons that fill the loops.
std::vector<Polygon> FillWithConvex(std::span<const Polygon> loops);

// The same for outlines that were drawn by hand: any winding, with corners that coincide or lie on a line. An
// outline inside another one is a hole.
std::vector<Polygon> ConvexPieces(std::vector<Polygon> outlines);

}  // namespace quill
