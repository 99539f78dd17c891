// A 2×3 matrix that combines rotation, scale, mirroring and translation.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

struct Affine {
  // The images of the unit vectors and of the origin.
  Vec2 xAxis{1, 0};
  Vec2 yAxis{0, 1};
  Vec2 origin{0, 0};

  static Affine From(Vec2 position, double degrees, Vec2 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};  // the most common case
    const double c = std::cos(degrees * degreesToRadians), s = std::sin(degrees * degreesToRadians);
    return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
  }

  constexpr Vec2 Direction(Vec2 v) const { return xAxis * v.x + yAxis * v.y; }
  constexpr Vec2 Point(Vec2 v) const { return Direction(v) + origin; }
  constexpr double Determinant() const { return Cross(xAxis, yAxis); }

  // The inverse of `Point`. A flattened matrix (scale 0) has no inverse, so the result is the zero vector.
  constexpr Vec2 InversePoint(Vec2 world) const { return InverseDirection(world - origin); }
  constexpr Vec2 InverseDirection(Vec2 v) const {
    const double determinant = Determinant(), size = xAxis.LengthSquared() + yAxis.LengthSquared();
    // Due to rounding, the determinant of a flattened matrix isn't exactly 0.
    if (determinant * determinant <= 1e-24 * size * size) return {};
    return Vec2{Cross(v, yAxis), Cross(xAxis, v)} / determinant;
  }

  constexpr Affine operator*(const Affine& inner) const {
    return {Direction(inner.xAxis), Direction(inner.yAxis), Point(inner.origin)};
  }
  constexpr bool operator==(const Affine&) const = default;
};

}  // namespace quill
