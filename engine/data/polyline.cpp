#include "engine/data/polyline.h"

#include <algorithm>

namespace quill {

double Polyline::Length() const {
  double length = 0;
  for (std::size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1], points[i]);
  return length;
}

Vec2 Polyline::At(double way) const {
  for (std::size_t i = 1; i < points.size(); ++i) {
    const double length = Distance(points[i - 1], points[i]);
    if (way < length) return Lerp(points[i - 1], points[i], std::max(0.0, way) / length);
    way -= length;
  }
  return points.back();
}

double Polyline::Nearest(Vec2 place) const {
  double nearest = 0, shortest = Distance(points.front(), place), passed = 0;
  for (std::size_t i = 1; i < points.size(); ++i) {
    const Vec2 from = points[i - 1], way = points[i] - from;
    const double length = way.Length();
    if (length == 0) continue;
    const double along = std::clamp(Dot(place - from, way) / length, 0.0, length);
    const double distance = Distance(from + way * (along / length), place);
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
