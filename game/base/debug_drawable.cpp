#include "game/base/debug_drawable.h"

#include <vector>

#include "engine/render/ribbon.h"
#include "game/base/physics2d.h"

namespace quill {

namespace {

constexpr Color shadow{0, 0, 0, 0.25};  // dark outline, so that white lines show on clouds

}  // namespace

void Pencil::DrawPath(std::span<const Vec2> points, const Color& color) {
  constexpr double thickness = 3, rim = 7;  // pixels
  const auto draw = [&](double width, const Color& ink) {
    std::vector<RibbonPoint> band;
    band.reserve(points.size());
    for (const Vec2 each : points) band.push_back({transform.Point(each), width, ink});
    DrawRibbon(list, band, nullptr, {});
  };
  draw(rim, shadow);
  draw(thickness, color);
}

void Pencil::DrawOutline(std::span<const Vec2> corners, const Color& color) {
  if (corners.empty()) return;
  std::vector<Vec2> closed(corners.begin(), corners.end());
  closed.push_back(corners.front());
  DrawPath(closed, color);
}

void Pencil::DrawLine(Vec2 from, Vec2 to, const Color& color) { DrawPath(std::array{from, to}, color); }

void Pencil::DrawFlight(Vec2 from, Vec2 velocity, Vec2 gravity, const Color& color) {
  constexpr double step = 0.05;  // seconds
  std::array<Vec2, 80> points;
  for (std::size_t i = 0; i < points.size(); ++i)
    points[i] = from + Physics2D::GetDisplacement(velocity, step * static_cast<double>(i), gravity);
  DrawPath(points, color);
}

void Pencil::DrawDot(Vec2 at, const Color& color) {
  constexpr double radius = 3, rim = 5;  // pixels
  const Vec2 middle = transform.Point(at);
  const auto draw = [&](double reach, const Color& ink) {
    list.DrawRect({middle - Vec2{reach, reach}, middle + Vec2{reach, reach}}, {}, ink);
  };
  draw(rim, shadow);
  draw(radius, color);
}

void Pencil::DrawCircle(Vec2 middle, double radius, const Color& color) {
  std::array<Vec2, 48> corners;
  for (std::size_t i = 0; i < corners.size(); ++i)
    corners[i] = middle + FromAngle(360.0 * i / corners.size()) * radius;
  DrawOutline(corners, color);
}

void Pencil::DrawFilledRect(const Rect& area, const Color& color) { list.DrawRect(area, transform, color); }

}  // namespace quill
