// Measures polygons, and clips convex ones.
#pragma once

#include <span>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

using Polygon = std::vector<Vec2>;  // counter-clockwise; holes run clockwise

double Area(std::span<const Vec2> polygon);  // negative when it runs clockwise
Vec2 Centroid(std::span<const Vec2> polygon);
bool Contains(std::span<const Vec2> polygon, Vec2 point);
double DistanceToOutline(std::span<const Vec2> outline, Vec2 point);
Rect BoxOf(std::span<const Vec2> points);
// What a convex polygon and an area share; fewer than three corners when that is nothing.
Polygon Clip(Polygon polygon, const Rect& area);
// What of it lies behind a line through a point; `outwards` leads away from there.
Polygon ClipBehind(const Polygon& polygon, Vec2 point, Vec2 outwards);

}  // namespace quill
