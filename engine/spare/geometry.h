// Lines, curves and ranges of the flat world.
#pragma once

#include <limits>

#include "engine/data/vec2.h"

namespace quill::Math {

// y = k x + b; a vertical line has no number for k, and its x for b.
struct LineEquation {
  LineEquation(double k, double b) : k(k), b(b) {}
  LineEquation(Vec2 point1, Vec2 point2);
  bool IsVertical() const { return std::isnan(k); }
  LineEquation GetPerpendicular(Vec2 through) const;
  static LineEquation Vertical(double x) { return {std::numeric_limits<double>::quiet_NaN(), x}; }

  double k, b;
};
// Not a number where both are vertical, infinite where they are parallel.
Vec2 GetLinesCrossPoint(const LineEquation& line1, const LineEquation& line2);
Vec2 GetLinesCrossPoint(Vec2 start1, Vec2 end1, Vec2 start2, Vec2 end2);
Vec2 GetClosestPoint(const LineEquation& line, Vec2 toPoint);
bool PointUnderOrLeftLine(Vec2 point, const LineEquation& line, bool trueResultIfLineIncludesPoint);

// Between any two opposite corners; the left and lower edges belong to it, the others don't.
bool PointInsideRect(Vec2 firstCorner, Vec2 secondCorner, Vec2 point);
bool IsSegmentIntersectsPoint(Vec2 segmentStart, Vec2 segmentEnd, Vec2 point, double radius);
// The shares of the segment at which it crosses the circle, nearest the start first.
int FindLineCircleIntersections(Vec2 start, Vec2 end, Vec2 center, double radius, Vec2& first, Vec2& second);

// t is kept between 0 and 1.
Vec2 GetBezierPointQuadratic(Vec2 start, Vec2 middle, Vec2 end, double t);
Vec2 GetBezierPointCubic(Vec2 a, Vec2 b, Vec2 c, Vec2 d, double t);

// From one range to another, never beyond its ends.
double Remap(double inMin, double inMax, double outMin, double outMax, double value);

// Segments of a line, as two ends in any order.
bool IsIntersects1D(Vec2 firstSegment, Vec2 secondSegment);
double GetIntersectsWidth1D(Vec2 firstSegment, Vec2 secondSegment);

bool TryGetIntersection(const Rect& first, const Rect& second, bool includeZeroSize, Rect& intersection);
bool IsInside(const Rect& outer, const Rect& inner);

}  // namespace quill::Math
