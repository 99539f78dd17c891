#include "engine/terrain/back_wall.h"

#include <algorithm>
#include <cmath>

#include "engine/render/solid_area.h"
#include "engine/terrain/pattern.h"

namespace quill {

namespace {

constexpr int order = -1090;  // in front of the scenery, behind anything that can be in a crater
constexpr Color slopeEdge{0.26, 0.18, 0.27};

// Adds points to a line, so that it has one at least every half unit.
OutlineLine Subdivided(const OutlineLine& line) {
  constexpr double longest = 0.5;
  OutlineLine divided;
  for (std::size_t i = 1; i < line.points.size(); ++i) {
    const Vec2 from = line.points[i - 1], to = line.points[i];
    const int steps = std::max(1, static_cast<int>(std::ceil(Distance(from, to) / longest)));
    for (int step = 0; step < steps; ++step)
      divided.points.push_back(Lerp(from, to, static_cast<double>(step) / steps));
  }
  divided.points.push_back(line.points.back());
  return divided;
}

// An area that the back wall or the ground always covers completely, so nothing behind it has to be drawn.
Rect AlwaysOpaqueArea(const GroundShape& shape) {
  const auto size = [](const GroundSegment& segment) {
    return segment.IsLevel() ? segment.area.Size().x * segment.area.Size().y : 0;
  };
  const Rect& largest = std::ranges::max_element(shape.Segments(), {}, size)->area;
  constexpr double edge = 1;  // margin, because edges may be ragged
  Rect area{largest.min + Vec2{edge, edge}, largest.max - Vec2{edge, edge}};
  while (area.min.x < area.max.x && shape.BackWallTopAt(area.min.x) < area.max.y) area.min.x += edge;
  while (area.min.x < area.max.x && shape.BackWallTopAt(area.max.x) < area.max.y) area.max.x -= edge;
  return area;
}

}  // namespace

BackWall::BackWall(SceneObject& ground, const GroundShape& shape, const Sprite* picture, bool isConcrete)
    : mesh(ground.Add<MeshRenderer>()), picture(picture), isConcrete(isConcrete) {
  constexpr Color inTheDark{0.46, 0.4, 0.56};
  mesh->order = order;
  if (isConcrete) mesh->color = inTheDark;
  auto& solid = ground.Add<SolidArea>();
  solid.area = AlwaysOpaqueArea(shape);
  solid.order = order;
}

void BackWall::Show(const GroundShape& shape, const std::vector<Rect>& holes, const PixelGrid& pixels) const {
  constexpr double pieceWidth = 4, around = 0.5;
  const auto isWhole = [&](const Rect& piece) {
    const Rect seen{piece.min - Vec2{around, around}, piece.max + Vec2{around, around}};
    return std::ranges::none_of(holes, [&](const Rect& hole) { return hole.Overlaps(seen); }) &&
           pixels.IsOriginal({pixels.ColumnAt(seen.min.x), pixels.RowAt(seen.min.y),
                              pixels.ColumnAt(seen.max.x), pixels.RowAt(seen.max.y)});
  };
  const Pattern pattern{mesh->Object().Position().x};
  MeshPart part{.sprite = picture};
  const std::vector<Vec2>& top = shape.BackWallTop();
  const double bottom = pixels.Area().min.y;
  for (const GroundSegment& segment : shape.Segments()) {
    const auto& [min, max] = segment.area;
    for (double left = min.x; left < max.x; left += pieceWidth) {
      const Rect piece{{left, min.y}, {std::min(left + pieceWidth, max.x), max.y}};
      if (isWhole(piece)) continue;
      for (std::size_t i = 1; i < top.size(); ++i) {
        if (top[i].x <= piece.min.x || top[i - 1].x >= piece.max.x) continue;
        const Polygon outline = Clip({{top[i - 1].x, bottom}, {top[i].x, bottom}, top[i], top[i - 1]}, piece);
        if (outline.size() < 3) continue;
        for (const GroundSegment& each : shape.SoilSegments())
          pattern.FillArea({&part, 1}, outline, each, Pattern::unlimitedDepth, {});
      }
    }
  }
  // The back wall's slopes get a soft edge, because their pixels would be visible otherwise. Leave the edge
  // out where a slope runs outside the ground's segments: no back wall is drawn there.
  MeshPart edge = ColorPart(slopeEdge);
  const auto slopes = [&](Vec2 middle, Vec2 outwards) {
    return outwards.x != 0 && std::ranges::any_of(shape.Segments(), [&](const GroundSegment& each) {
             return each.area.Contains(middle);
           });
  };
  if (!isConcrete && !part.vertices.empty())
    for (const OutlineRun& slope : RunsWhere(Subdivided({top}), slopes)) AddInk(edge, slope, inkWidth / 2);
  std::vector<MeshPart> parts{std::move(part), std::move(edge)};
  if (floor)
    for (const Rect& hole : holes) AddFloor(hole, pixels, parts);
  mesh->SetParts(std::move(parts));
}

// A strip of loose soil along the bottom of a hole. It slopes down to gaps in the ground below.
void BackWall::AddFloor(const Rect& room, const PixelGrid& pixels, std::vector<MeshPart>& parts) const {
  constexpr double below = 0.3, step = 0.25, shortest = 2;
  const double bottom = room.min.y, end = room.max.x;
  MeshPart strip{.sprite = floor};
  for (double left = room.min.x; left < end; left += floor->Size().x)
    Append(strip, WholeSprite(*floor, [&](Vec2 look) {
             return Vec2{left + look.x - floor->box.min.x, bottom - look.y};
           }));
  const auto hasGround = [&](double x) { return pixels.AlphaAt({x, bottom - below}) >= halfAlpha; };
  for (double from = room.min.x; from < end; from += step) {
    double to = from;
    while (to < end && hasGround(to)) to += step;
    if (to - from < shortest) continue;
    const MeshPart start = from > room.min.x ? Behind(strip, {from, bottom - below}, {-1, 1}) : strip;
    parts.push_back(Behind(start, {std::min(to, end), bottom - below}, {1, to < end ? 1.0 : 0.0}));
    from = to;
  }
}

}  // namespace quill
