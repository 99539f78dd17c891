// Geometry of rotated rectangles on the grid of a level plan.
#pragma once

#include <vector>

#include "engine/data/polygon.h"

namespace quill {

struct RotatedObjectsInfo {
  std::vector<Vec2> points;  // where the sides cross the grid's horizontal lines
  Vec2 topPoint, bottomPoint, leftPoint, rightPoint;
};

namespace LevelEditorUtilities {

// `rot` is in radians. One of the grid's horizontal lines runs along the bottom of the unrotated rectangle.
Vec2 GetNewPoint(Vec2 oldPoint, Vec2 center, double rot);
RotatedObjectsInfo GetNewPoints(const Rect& rect, double rot, double drawSquareSize);

// Approximates a rotated rectangle by one rectangle per grid row. The topmost comes first, followed by the
// others from bottom to top.
std::vector<Rect> GetRotatedOccupiedRects(const Rect& rect, double degrees, double drawSquareSize);

}  // namespace LevelEditorUtilities

}  // namespace quill
