#include "game/devtools/level_editor_utilities.h"

#include <algorithm>
#include <cmath>

namespace quill::LevelEditorUtilities {

namespace {

Polygon RotatedCorners(const Rect& rect, double rot) {
  Polygon corners;
  for (const Vec2 each : rect.Corners()) corners.push_back(GetNewPoint(each, rect.Center(), rot));
  return corners;
}

}  // namespace

Vec2 GetNewPoint(Vec2 oldPoint, Vec2 center, double rot) {
  return center + (oldPoint - center).Rotated(rot / degreesToRadians);
}

RotatedObjectsInfo GetNewPoints(const Rect& rect, double rot, double drawSquareSize) {
  const Polygon corners = RotatedCorners(rect, rot);
  RotatedObjectsInfo info{.topPoint = *std::ranges::max_element(corners, {}, &Vec2::y),
                          .bottomPoint = *std::ranges::min_element(corners, {}, &Vec2::y),
                          .leftPoint = *std::ranges::min_element(corners, {}, &Vec2::x),
                          .rightPoint = *std::ranges::max_element(corners, {}, &Vec2::x)};
  const auto cross = [&](Vec2 from, Vec2 to) {
    const auto [low, high] = std::minmax(from.y, to.y);
    for (double row = std::floor((low - rect.min.y) / drawSquareSize);; ++row) {
      const double y = rect.min.y + row * drawSquareSize;
      if (y >= high) return;
      const Vec2 point{Lerp(from.x, to.x, (y - from.y) / (to.y - from.y)), y};
      if (y > low && std::ranges::find(info.points, point) == info.points.end()) info.points.push_back(point);
    }
  };
  cross(info.leftPoint, info.topPoint);
  cross(info.rightPoint, info.topPoint);
  cross(info.leftPoint, info.bottomPoint);
  cross(info.rightPoint, info.bottomPoint);
  return info;
}

std::vector<Rect> GetRotatedOccupiedRects(const Rect& rect, double degrees, double drawSquareSize) {
  constexpr double tiny = 1e-9;
  const double rot = degrees * degreesToRadians;
  const Polygon turned = RotatedCorners(rect, rot);
  const RotatedObjectsInfo info = GetNewPoints(rect, rot, drawSquareSize);
  std::vector<double> lines{info.bottomPoint.y, info.topPoint.y};
  for (const Vec2 each : info.points) lines.push_back(each.y);
  std::ranges::sort(lines);
  std::vector<Rect> rows;
  for (std::size_t i = 1; i < lines.size(); ++i)
    if (lines[i] - lines[i - 1] > tiny)
      rows.push_back(BoxOf(Clip(turned, {{info.leftPoint.x, lines[i - 1]}, {info.rightPoint.x, lines[i]}})));
  std::rotate(rows.begin(), rows.end() - 1, rows.end());
  return rows;
}

}  // namespace quill::LevelEditorUtilities
