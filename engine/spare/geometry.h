// Helpers for lines, curves and ranges.
#pragma once

#include <limits>

#include "engine/data/vec2.h"

namespace quill::Math {

// y = k x + b. For a vertical line, k is NaN and b is its x.
struct LineEquation {
  LineEquation(double k, double b) : k(k), b(b) {}
  LineEquation(Vec2 point1, Vec2 point2);
  bool IsVertical() const { return std::isnan(k); }
  LineEquation GetPerpendicular(Vec2 through) const;
  static LineEquation Vertical(double x) { return {std::numeric_limits<double>::quiet_NaN(), x}; }

  double k, b;
};
// NaN when both lines are vertical, infinite when they are parallel.
Vec2 GetLinesCrossPoint(const LineEquation& line1, const LineEquation& line2);
Vec2 GetLinesCrossPoint(Vec2 start1, Vec2 end1, Vec2 start2, Vec2 end2);
Vec2 GetClosestPoint(const LineEquation& line, Vec2 toPoint);
bool PointUnderOrLeftLine(Vec2 point, const LineEquation& line, bool trueResultIfLineIncludesPoint);

// Takes any two opposite corners. Points on the left and bottom edges are inside, those on the other two not.
bool PointInsideRect(Vec2 firstCorner, Vec2 secondCorner, Vec2 point);
bool IsSegmentIntersectsPoint(Vec2 segmentStart, Vec2 segmentEnd, Vec2 point, double radius);
// Sets `first` and `second` to the points where the segment crosses the circle, starting with the one closer
// to `start`. Returns the number of crossings.
int FindLineCircleIntersections(Vec2 start, Vec2 end, Vec2 center, double radius, Vec2& first, Vec2& second);

// `t` is clamped to 0 to 1.
Vec2 GetBezierPointQuadratic(Vec2 start, Vec2 middle, Vec2 end, double t);
Vec2 GetBezierPointCubic(Vec2 a, Vec2 b, Vec2 c, Vec2 d, double t);

// Maps a value from one range to another and clamps it there.
double Remap(double inMin, double inMax, double outMin, double outMax, double value);

// Each segment is given by its two ends on a line, in any order.
bool IsIntersects1D(Vec2 firstSegment, Vec2 secondSegment);
double GetIntersectsWidth1D(Vec2 firstSegment, Vec2 secondSegment);

bool TryGetIntersection(const Rect& first, const Rect& second, bool includeZeroSize, Rect& intersection);
bool IsInside(const Rect& outer, const Rect& inner);

}  // namespace quill::Math
