// Points and directions in two dimensions, in world units. Angles are in degrees, counter-clockwise.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace quill {

inline constexpr double degreesToRadians = std::numbers::pi / 180;

struct Vec2 {
  double x = 0;
  double y = 0;

  constexpr Vec2() = default;
  constexpr Vec2(double x, double y) : x(x), y(y) {}

  constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
  constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator*(double factor) const { return {x * factor, y * factor}; }
  constexpr Vec2 operator/(double divisor) const { return {x / divisor, y / divisor}; }
  constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
  constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }
  constexpr Vec2& operator*=(double factor) { return *this = *this * factor; }
  constexpr bool operator==(const Vec2&) const = default;

  constexpr double LengthSquared() const { return x * x + y * y; }
  double Length() const { return std::hypot(x, y); }
  // The same direction with length 1. A zero vector stays zero.
  Vec2 Normalized() const {
    const double length = Length();
    return length > 0 ? *this / length : Vec2{};
  }
  constexpr Vec2 Perpendicular() const { return {-y, x}; }
  // Degrees from the x axis, in (-180, 180].
  double Angle() const { return std::atan2(y, x) / degreesToRadians; }
  Vec2 Rotated(double degrees) const {
    const double c = std::cos(degrees * degreesToRadians), s = std::sin(degrees * degreesToRadians);
    return {x * c - y * s, x * s + y * c};
  }
};

constexpr Vec2 operator*(double factor, Vec2 v) { return v * factor; }
constexpr double Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr double Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline double Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
constexpr Vec2 Lerp(Vec2 a, Vec2 b, double t) { return a + (b - a) * t; }
constexpr double Lerp(double a, double b, double t) { return a + (b - a) * t; }
inline Vec2 FromAngle(double degrees) { return Vec2{1, 0}.Rotated(degrees); }
// A point on the cubic Bézier curve from `a` to `d` with the control points `b` and `c`. `t` is 0 to 1.
constexpr Vec2 Bezier(Vec2 a, Vec2 b, Vec2 c, Vec2 d, double t) {
  const Vec2 ab = Lerp(a, b, t), bc = Lerp(b, c, t), cd = Lerp(c, d, t);
  return Lerp(Lerp(ab, bc, t), Lerp(bc, cd, t), t);
}

// The same angle in the range [0, 360), or in (-180, 180].
inline double PositiveAngle(double degrees) {
  const double turned = std::fmod(degrees, 360);
  return turned < 0 ? turned + 360 : turned;
}
inline double SignedAngle(double degrees) {
  const double turned = PositiveAngle(degrees);
  return turned > 180 ? turned - 360 : turned;
}

// Moves `from` towards `to` by `step`, but never past it.
inline double MoveTowards(double from, double to, double step) {
  return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}
inline Vec2 MoveTowards(Vec2 from, Vec2 to, double step) {
  return Distance(from, to) <= step ? to : from + (to - from).Normalized() * step;
}

// An axis-aligned rectangle.
struct Rect {
  Vec2 min;
  Vec2 max;

  constexpr Vec2 Size() const { return max - min; }
  constexpr Vec2 Center() const { return (min + max) / 2; }
  // Counter-clockwise, starting at the lower left.
  constexpr std::array<Vec2, 4> Corners() const { return {min, Vec2{max.x, min.y}, max, Vec2{min.x, max.y}}; }
  constexpr bool Contains(Vec2 p) const {
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y;
  }
  // Grows the rectangle until it contains the point with a margin of `around`.
  constexpr void Include(Vec2 p, double around = 0) {
    min = {std::min(min.x, p.x - around), std::min(min.y, p.y - around)};
    max = {std::max(max.x, p.x + around), std::max(max.y, p.y + around)};
  }
  constexpr bool Overlaps(const Rect& other) const {
    return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y;
  }
  constexpr bool operator==(const Rect&) const = default;
};

}  // namespace quill
