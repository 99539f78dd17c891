#include "engine/data/polyline.h"

#include <algorithm>

namespace quill {

double Polyline::Length() const {
  double length = 0;
  for (std::size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1], points[i]);
  return length;
}

Vec2 Polyline::At(double distance) const {
  for (std::size_t i = 1; i < points.size(); ++i) {
    const double length = Distance(points[i - 1], points[i]);
    if (distance < length) return Lerp(points[i - 1], points[i], std::max(0.0, distance) / length);
    distance -= length;
  }
  return points.back();
}

double Polyline::ClosestOffset(Vec2 point) const {
  double nearest = 0, shortest = Distance(points.front(), point), passed = 0;
  for (std::size_t i = 1; i < points.size(); ++i) {
    const Vec2 from = points[i - 1], side = points[i] - from;
    const double length = side.Length();
    if (length == 0) continue;
    const double along = std::clamp(Dot(point - from, side) / length, 0.0, length);
    const double distance = Distance(from + side * (along / length), point);
    if (distance < shortest) {
      shortest = distance;
      nearest = passed + along;
    }
    passed += length;
  }
  return nearest;
}

Polyline Polyline::Part(double from, double to) const {
  Polyline part{{At(from)}};
  double passed = 0;
  for (std::size_t i = 1; i < points.size(); ++i) {
    passed += Distance(points[i - 1], points[i]);
    if (passed > from && passed < to) part.points.push_back(points[i]);
  }
  part.points.push_back(At(to));
  return part;
}

}  // namespace quill
