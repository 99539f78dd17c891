// Measures polygons, and clips convex ones.
#pragma once

#include <span>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

using Polygon = std::vector<Vec2>;  // counter-clockwise; holes run clockwise

double Area(std::span<const Vec2> polygon);  // negative if it runs clockwise
Vec2 Centroid(std::span<const Vec2> polygon);
bool Contains(std::span<const Vec2> polygon, Vec2 point);
double DistanceToOutline(std::span<const Vec2> outline, Vec2 point);
Rect BoxOf(std::span<const Vec2> points);
// The intersection of a convex polygon and a rectangle. Has fewer than three corners if they don't overlap.
Polygon Clip(Polygon polygon, const Rect& area);
// The part of a convex polygon behind a line through `point`. `outwards` points to the side that is cut off.
Polygon PartBehindLine(const Polygon& polygon, Vec2 point, Vec2 outwards);

}  // namespace quill
