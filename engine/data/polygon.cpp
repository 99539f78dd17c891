#include "engine/data/polygon.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace quill {

namespace {

// The part of a convex polygon in which `distance`, a linear function of the position, isn't negative.
template <class Distance>
Polygon ClipToPositiveSide(const Polygon& polygon, Distance distance) {
  Polygon kept;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
    const double atA = distance(a), atB = distance(b);
    if (atA >= 0) kept.push_back(a);
    if ((atA < 0 && atB > 0) || (atA > 0 && atB < 0)) kept.push_back(Lerp(a, b, atA / (atA - atB)));
  }
  return kept;
}

}  // namespace

double Area(std::span<const Vec2> polygon) {
  double twice = 0;
  for (std::size_t i = 0; i < polygon.size(); ++i)
    twice += Cross(polygon[i], polygon[(i + 1) % polygon.size()]);
  return twice / 2;
}

Vec2 Centroid(std::span<const Vec2> polygon) {
  Vec2 sum;
  double twice = 0;
  const Vec2 origin = polygon[0];  // close to the polygon, to reduce rounding errors
  for (std::size_t i = 1; i + 1 < polygon.size(); ++i) {
    const Vec2 a = polygon[i] - origin, b = polygon[i + 1] - origin;
    sum += (a + b) * Cross(a, b);
    twice += Cross(a, b);
  }
  return twice == 0 ? origin : origin + sum / (3 * twice);
}

bool Contains(std::span<const Vec2> polygon, Vec2 point) {
  bool inside = false;
  for (std::size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
    const Vec2 a = polygon[i], b = polygon[j];
    if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
      inside = !inside;
  }
  return inside;
}

double DistanceToOutline(std::span<const Vec2> outline, Vec2 point) {
  double nearest = INFINITY;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Vec2 a = outline[i], along = outline[(i + 1) % outline.size()] - a;
    const double share = std::clamp(Dot(point - a, along) / std::max(along.LengthSquared(), 1e-12), 0.0, 1.0);
    nearest = std::min(nearest, Distance(point, a + along * share));
  }
  return nearest;
}

Rect BoxOf(std::span<const Vec2> points) {
  Rect box{points[0], points[0]};
  for (const Vec2 each : points) box.Include(each);
  return box;
}

Polygon PartBehindLine(const Polygon& polygon, Vec2 point, Vec2 outwards) {
  return ClipToPositiveSide(polygon, [=](Vec2 p) { return -Dot(p - point, outwards); });
}

Polygon Clip(Polygon polygon, const Rect& area) {
  if (std::ranges::all_of(polygon, [&](Vec2 p) { return area.Contains(p); })) return polygon;
  polygon = ClipToPositiveSide(polygon, [&](Vec2 p) { return p.x - area.min.x; });
  polygon = ClipToPositiveSide(polygon, [&](Vec2 p) { return area.max.x - p.x; });
  polygon = ClipToPositiveSide(polygon, [&](Vec2 p) { return p.y - area.min.y; });
  return ClipToPositiveSide(polygon, [&](Vec2 p) { return area.max.y - p.y; });
}

}  // namespace quill
