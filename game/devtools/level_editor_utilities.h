// Turned rectangles on squared paper.
#pragma once

#include <vector>

#include "engine/data/polygon.h"

namespace quill {

struct RotatedObjectsInfo {
  std::vector<Vec2> points;  // where its sides cross the lines between rows
  Vec2 topPoint, bottomPoint, leftPoint, rightPoint;
};

namespace LevelEditorUtilities {

// Angles are in radians here. Rows are counted from the lower side that the rectangle had before it was
// turned.
Vec2 GetNewPoint(Vec2 oldPoint, Vec2 center, double rot);
RotatedObjectsInfo GetNewPoints(const Rect& rect, double rot, double drawSquareSize);

// What covers a rectangle turned by some degrees: its top, its bottom, and the rows between from the lowest
// up.
std::vector<Rect> GetRotatedOccupiedRects(const Rect& rect, double degrees, double drawSquareSize);

}  // namespace LevelEditorUtilities

}  // namespace quill
