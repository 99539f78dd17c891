// Splits polygons into convex ones, as the physics library needs them.
#pragma once

#include <span>
#include <vector>

#include "engine/data/polygon.h"

namespace quill {

inline constexpr int maxPolygonCorners = 8;  // the physics library's limit

// A piece, as indices into a shared list of points.
using Corners = std::vector<int>;

// Fills the loops with triangles. Outlines must run counter-clockwise, holes clockwise. Indices count through
// the points of all loops in order.
std::vector<Corners> Triangulate(std::span<const Polygon> loops);

// Merges pieces across their longest shared sides. They stay convex, with up to `maxPolygonCorners` corners.
std::vector<Corners> MergeToConvex(std::span<const Vec2> points, std::vector<Corners> pieces);

// Splits loops into convex polygons. The loops must run in the directions that `Triangulate` needs.
std::vector<Polygon> SplitIntoConvex(std::span<const Polygon> orientedLoops);

// Splits outlines drawn by hand into convex polygons. The outlines may run in either direction, and corners
// may coincide or lie on a line. An outline that lies wholly inside another one is a hole; others may
// overlap.
std::vector<Polygon> ConvexPieces(std::vector<Polygon> outlines);

}  // namespace quill
