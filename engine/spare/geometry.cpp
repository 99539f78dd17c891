#include "engine/spare/geometry.h"

#include <algorithm>

#include "engine/data/math.h"

namespace quill::Math {

namespace {

Vec2 Sorted(Vec2 segment) { return segment.x <= segment.y ? segment : Vec2{segment.y, segment.x}; }

}  // namespace

LineEquation::LineEquation(Vec2 point1, Vec2 point2) : LineEquation(Vertical(point1.x)) {
  if (point1.x == point2.x) return;
  k = (point1.y - point2.y) / (point1.x - point2.x);
  b = point1.y - point1.x * k;
}

LineEquation LineEquation::GetPerpendicular(Vec2 through) const {
  if (IsVertical()) return {0, through.y};
  if (k == 0) return Vertical(through.x);
  return {-1 / k, through.y + through.x / k};
}

Vec2 GetLinesCrossPoint(const LineEquation& line1, const LineEquation& line2) {
  if (line1.IsVertical() && line2.IsVertical()) return {line1.k, line1.k};
  if (line1.IsVertical()) return {line1.b, line2.b + line1.b * line2.k};
  if (line2.IsVertical()) return {line2.b, line1.b + line1.k * line2.b};
  const double x = (line2.b - line1.b) / (line1.k - line2.k);
  return {x, line1.b + line1.k * x};
}

Vec2 GetLinesCrossPoint(Vec2 start1, Vec2 end1, Vec2 start2, Vec2 end2) {
  return GetLinesCrossPoint(LineEquation(start1, end1), LineEquation(start2, end2));
}

Vec2 GetClosestPoint(const LineEquation& line, Vec2 toPoint) {
  return GetLinesCrossPoint(line, line.GetPerpendicular(toPoint));
}

bool PointUnderOrLeftLine(Vec2 point, const LineEquation& line, bool trueResultIfLineIncludesPoint) {
  const double value = line.IsVertical() ? point.x : point.y;
  const double bound = line.IsVertical() ? line.b : line.k * point.x + line.b;
  return value < bound || (trueResultIfLineIncludesPoint && value == bound);
}

bool PointInsideRect(Vec2 firstCorner, Vec2 secondCorner, Vec2 point) {
  const Vec2 x = Sorted({firstCorner.x, secondCorner.x}), y = Sorted({firstCorner.y, secondCorner.y});
  return point.x >= x.x && point.x < x.y && point.y >= y.x && point.y < y.y;
}

bool IsSegmentIntersectsPoint(Vec2 segmentStart, Vec2 segmentEnd, Vec2 point, double radius) {
  const Vec2 foot = GetClosestPoint(LineEquation(segmentStart, segmentEnd), point);
  if (std::isnan(foot.x) || std::isnan(foot.y)) return false;
  if (foot == point) return true;
  return PointInsideRect(segmentStart, segmentEnd, point) &&
         (foot - point).LengthSquared() <= radius * radius;
}

int FindLineCircleIntersections(Vec2 start, Vec2 end, Vec2 center, double radius, Vec2& first, Vec2& second) {
  first = second = {};
  const Vec2 way = end - start, toStart = start - center;
  const auto shares = SolveQuadraticEquation(
      {way.LengthSquared(), 2 * Dot(way, toStart), toStart.LengthSquared() - radius * radius});
  if (!shares) return 0;
  int count = 0;
  for (double share : {shares->x, shares->y}) {
    if (share < 0 || share > 1 || (count == 1 && shares->x == shares->y)) continue;
    (count++ == 0 ? first : second) = Lerp(start, end, share);
  }
  return count;
}

Vec2 GetBezierPointQuadratic(Vec2 start, Vec2 middle, Vec2 end, double t) {
  t = std::clamp(t, 0.0, 1.0);
  return Lerp(Lerp(start, middle, t), Lerp(middle, end, t), t);
}

Vec2 GetBezierPointCubic(Vec2 a, Vec2 b, Vec2 c, Vec2 d, double t) {
  return Bezier(a, b, c, d, std::clamp(t, 0.0, 1.0));
}

double Remap(double inMin, double inMax, double outMin, double outMax, double value) {
  if (inMin == inMax) return outMin;
  return Lerp(outMin, outMax, std::clamp((value - inMin) / (inMax - inMin), 0.0, 1.0));
}

bool IsIntersects1D(Vec2 firstSegment, Vec2 secondSegment) {
  const Vec2 first = Sorted(firstSegment), second = Sorted(secondSegment);
  return first.x <= second.y && second.x <= first.y;
}

double GetIntersectsWidth1D(Vec2 firstSegment, Vec2 secondSegment) {
  const Vec2 first = Sorted(firstSegment), second = Sorted(secondSegment);
  return std::max(std::min(first.y, second.y) - std::max(first.x, second.x), 0.0);
}

bool TryGetIntersection(const Rect& first, const Rect& second, bool includeZeroSize, Rect& intersection) {
  intersection = {{std::max(first.min.x, second.min.x), std::max(first.min.y, second.min.y)},
                  {std::min(first.max.x, second.max.x), std::min(first.max.y, second.max.y)}};
  const Vec2 size = intersection.Size();
  return includeZeroSize ? size.x >= 0 && size.y >= 0 : size.x > 0 && size.y > 0;
}

bool IsInside(const Rect& outer, const Rect& inner) {
  Rect shared;
  return TryGetIntersection(outer, inner, false, shared) && shared == inner;
}

}  // namespace quill::Math
