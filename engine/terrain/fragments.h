// Cuts an outline into convex pieces whose shared corners have one number, so that pieces which belong
// together are found without comparing places.
#pragma once

#include <vector>

#include "engine/data/convex_pieces.h"
#include "engine/data/vec2.h"

namespace quill {

struct Fragments {
  std::vector<Vec2> points;     // in the frame of the object that was cut
  std::vector<Corners> pieces;  // numbers into the points; counter-clockwise, at most 8

  Polygon Outline(int piece) const;
};

// Splinters between the outline's corners, some along its long sides, and random inner points.
Fragments CutIntoTriangles(const Polygon& outline, int innerPoints);
// Rounder pieces, one around each random inner point.
Fragments CutIntoCells(const Polygon& outline, int innerPoints);
// Cuts every piece once more, around its middle.
Fragments CutAgain(const Fragments& fragments);

// Which pieces hang together, by their numbers; the largest group first. Pieces touch where they share a
// corner.
std::vector<std::vector<int>> FindIslands(const std::vector<Corners>& pieces);

}  // namespace quill
