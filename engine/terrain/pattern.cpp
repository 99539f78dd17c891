#include "engine/terrain/pattern.h"

#include <algorithm>
#include <cmath>

#include "engine/render/sprite.h"

namespace quill {

namespace {

constexpr double repeatLength = 22;  // pictures are 24 wide; their last 2 units repeat the first 2

}  // namespace

unsigned Pattern::RandomNumberAt(int place) {
  unsigned number = static_cast<unsigned>(place) * 2654435761u;
  number ^= number >> 15;
  number *= 2246822519u;
  return number ^ number >> 13;
}

int Pattern::RepetitionAt(double place) const {
  return static_cast<int>(std::floor((place + origin) / repeatLength + 0.5));
}

void Pattern::FillArea(std::span<MeshPart> mixed, const Polygon& polygon, const GroundSegment& segment,
                       double depth, Vec2 offset) const {
  const Rect& area = segment.area;
  const Rect box = BoxOf(polygon);
  const Rect placedBox{box.min + offset, box.max + offset};
  if (!area.Overlaps(placedBox)) return;
  const int first = RepetitionAt(placedBox.min.x);
  const bool isCut = !segment.IsLevel() || !area.Contains(placedBox.min) || !area.Contains(placedBox.max) ||
                     placedBox.min.y < area.max.y - depth || RepetitionAt(placedBox.max.x) != first;
  if (!isCut) return Paint(mixed, polygon, segment, first, offset);
  Polygon placed = polygon;
  for (Vec2& corner : placed) corner += offset;
  // Shift the polygon, so that it can be cut and painted as if the segment were level.
  const auto sunk = [&](double x) { return area.max.y - segment.TopAt(x); };
  Polygon shared = Clip(std::move(placed), area);
  for (Vec2& corner : shared) corner.y += sunk(corner.x);
  const double bottom = area.max.y - depth;
  shared = Clip(std::move(shared), {{area.min.x, bottom}, area.max});
  if (shared.size() < 3) return;
  const auto [from, to] =
      std::minmax_element(shared.begin(), shared.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
  const int last = RepetitionAt(to->x);
  for (int repeat = RepetitionAt(from->x); repeat <= last; ++repeat) {
    const double middle = repeat * repeatLength - origin;
    Polygon piece =
        Clip(shared, {{middle - repeatLength / 2, bottom}, {middle + repeatLength / 2, area.max.y}});
    if (piece.size() < 3) continue;
    for (Vec2& corner : piece) corner -= offset + Vec2{0, sunk(corner.x)};
    Paint(mixed, piece, segment, repeat, offset);
  }
}

void Pattern::Paint(std::span<MeshPart> mixed, const Polygon& piece, const GroundSegment& segment, int repeat,
                    Vec2 offset) const {
  const double middle = repeat * repeatLength - origin;
  MeshPart& part = mixed[RandomNumberAt(repeat) % mixed.size()];
  AddPolygon(part, piece, [&](Vec2 corner) {
    const Vec2 inGround = corner + offset;
    const double sunk = segment.area.max.y - segment.TopAt(inGround.x);
    return Vec2{inGround.x - middle,
                std::max(inGround.y + sunk - segment.pictureTop, part.sprite->box.min.y)};
  });
}

}  // namespace quill
