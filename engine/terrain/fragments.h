// Cuts an outline into polygons whose shared corners have one number, so that pieces which belong together
// are found without comparing places.
#pragma once

#include <vector>

#include "engine/data/vec2.h"

namespace quill {

using Polygon = std::vector<Vec2>;  // counter-clockwise

struct Fragment {
  std::vector<int> corners;  // into Fragments::points; counter-clockwise, convex, at most 8
};

struct Fragments {
  std::vector<Vec2> points;  // in the frame of the object that was cut
  std::vector<Fragment> pieces;

  Polygon Outline(int piece) const;
};

// Triangles between the outline's corners and some random inner points.
Fragments CutIntoTriangles(const Polygon& outline, int extraPoints);
// Rounder cells around random points.
Fragments CutIntoCells(const Polygon& outline, int extraPoints);
// Cuts every piece once more.
Fragments CutAgain(const Fragments& fragments);

// Which of the pieces hang together, largest group first. Pieces touch where they share a corner.
std::vector<std::vector<int>> FindIslands(const std::vector<std::vector<int>>& cornersOfPieces);

// Joins neighbouring pieces to fewer convex polygons of at most 8 corners.
std::vector<Polygon> MergeToConvex(const std::vector<Vec2>& points, const std::vector<std::vector<int>>& pieces);

}  // namespace quill
