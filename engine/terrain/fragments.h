// Cuts an outline into convex pieces. Corners that pieces share have the same index, so adjacent pieces can
// be found without comparing positions.
#pragma once

#include <vector>

#include "engine/data/convex_pieces.h"
#include "engine/data/vec2.h"

namespace quill {

struct Fragments {
  std::vector<Vec2> points;     // in the frame of the object that was cut
  std::vector<Corners> pieces;  // indices into `points`, counter-clockwise, at most 8 for each piece

  Polygon Outline(int piece) const;
};

// Cuts an outline into triangular splinters, with extra corners along long sides and at random inner points.
Fragments CutIntoTriangles(const Polygon& outline, int innerPoints);
// Cuts an outline into roundish pieces, one around each random inner point.
Fragments CutIntoCells(const Polygon& outline, int innerPoints);
// Cuts every piece into triangles around its center.
Fragments CutAgain(const Fragments& fragments);

// Finds groups of connected pieces, which share corners. Returns their indices, the largest group first.
std::vector<std::vector<int>> FindIslands(const std::vector<Corners>& pieces);

}  // namespace quill
