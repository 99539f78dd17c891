#include "engine/terrain/ground_shape.h"

#include <algorithm>
#include <cmath>

namespace quill {

namespace {

constexpr double longestSide = 1000;  // limit, because a mistyped block would take up all memory
constexpr double holeCornerRadius = 1.5;
constexpr double gentle = 0.6;  // maximum slope of soil layers and back wall, however steep the surface

// Removes the range [from, to] from a list of surfaces.
void Cover(std::vector<GroundShape::Surface>& surfaces, double from, double to) {
  std::vector<GroundShape::Surface> left;
  for (const auto& each : surfaces) {
    if (each.left < from) left.push_back({each.left, std::min(each.right, from), each.height});
    if (each.right > to) left.push_back({std::max(each.left, to), each.right, each.height});
  }
  surfaces = std::move(left);
}

GroundSegment SegmentUnder(Vec2 from, Vec2 to, double bottom) {
  return {{{from.x, bottom}, {to.x, std::max(from.y, to.y)}}, from.y, to.y};
}

void Fill(PixelGrid& pixels, const GroundSegment& segment) {
  if (segment.IsLevel()) return pixels.Fill(segment.area, true);
  constexpr double half = PixelGrid::cell / 2;
  const Vec2 first = segment.area.min + Vec2{half, half};
  for (int x = pixels.ColumnAt(first.x); x <= pixels.ColumnAt(segment.area.max.x - half); ++x)
    for (int y = pixels.RowAt(first.y); y < pixels.Height(); ++y) {
      const Vec2 center = pixels.CenterOf(x, y);
      const double covered =
          (segment.TopAt(center.x) - center.y) / PixelGrid::cell + 0.5;  // a hard edge would have steps
      if (covered <= 0) break;
      pixels.SetOriginal(x, y,
                         std::max(pixels.AlphaOfCell(x, y), static_cast<int>(std::min(covered, 1.0) * 255)));
    }
}

}  // namespace

std::pair<double, double> GroundSegment::Above(double height) const {
  const auto [left, right] = std::pair(area.min.x, area.max.x);
  if (IsLevel()) return {left, right};
  const double share = std::clamp((height - leftTop) / (rightTop - leftTop), 0.0, 1.0);
  const double crossing = Lerp(left, right, share);
  return leftTop > rightTop ? std::pair(left, crossing) : std::pair(crossing, right);
}

GroundShape::GroundShape(std::vector<Rect> blocks, std::vector<Rect> holes, const std::vector<Polygon>& hills,
                         Vec2 outskirts, std::vector<Vec2> neighbors, bool isEarth)
    : blocks(std::move(blocks)), holes(std::move(holes)), neighbors(std::move(neighbors)) {
  AddHills(hills, outskirts);
  std::vector<Vec2> corners;
  for (const GroundSegment& segment : segments)
    corners.insert(corners.end(), {segment.area.min, segment.area.max});
  area = BoxOf(corners);
  if (const Vec2 size = area.Size(); !(std::max(size.x, size.y) <= longestSide))
    throw std::runtime_error(fmt::format("ground of {:g} by {:g} units is too large", size.x, size.y));
  BuildSoilSegments(isEarth);
  FindSurfaces();
  BuildBackWall(isEarth);
}

PixelGrid GroundShape::Pixels() const {
  PixelGrid pixels(area.min, static_cast<int>(std::lround(area.Size().x / PixelGrid::cell)),
                   static_cast<int>(std::lround(area.Size().y / PixelGrid::cell)));
  for (const GroundSegment& segment : segments) Fill(pixels, segment);
  for (const Rect& hole : holes) CutHole(pixels, hole);
  return pixels;
}

void GroundShape::AddHills(const std::vector<Polygon>& hills, Vec2 outskirts) {
  std::vector<GroundSegment> slopes;
  AddOutskirtsSlope(outskirts, slopes);
  for (const Rect& block : blocks) segments.push_back({block, block.max.y, block.max.y});
  for (const Polygon& hill : hills)
    for (std::size_t i = 1; i < hill.size(); ++i)
      if (hill[i].x > hill[i - 1].x) slopes.push_back(SegmentUnder(hill[i - 1], hill[i], BoxOf(hill).min.y));
  segments.insert(segments.end(), slopes.begin(), slopes.end());
  // Where segments overlap, the lower one is painted last: its picture continues below the higher one.
  std::ranges::stable_sort(
      segments, [](const GroundSegment& a, const GroundSegment& b) { return a.area.max.y > b.area.max.y; });
  for (GroundSegment& segment : segments) segment.pictureTop = TopOfPicture(segment);
}

// Adds a slope from the highest block whose right edge is in the outskirts down to the plain beyond it.
void GroundShape::AddOutskirtsSlope(Vec2 outskirts, std::vector<GroundSegment>& slopes) {
  const auto [from, to] = outskirts;
  Rect hill{{from, 0}, {from, -longestSide}};
  double plain = -longestSide;
  for (const Rect& block : blocks) {
    if (block.max.x >= to) plain = std::max(plain, block.max.y);
    if (block.max.x >= from && block.max.x < to && block.max.y > hill.max.y) hill = block;
  }
  if (plain == -longestSide || hill.max.y <= plain) return;

  const double start = hill.max.x, foot = std::min(start + hill.max.y - plain, to);
  const double bottom = std::min(hill.min.y, plain);
  // If the hill stands beside the plain's block, not on it, that block now begins at the slope's foot.
  if (bottom < plain)
    for (Rect& block : blocks)
      if (block.min.x == start) block.min.x = foot;
  const GroundSegment slope = SegmentUnder(hill.max, {foot, plain}, bottom);
  for (Rect& block : blocks)  // the hill's lower blocks end at the slope, too
    if (block.max.x >= start && block.max.x < foot && block.max.y < slope.TopAt(block.max.x))
      block.max.x = start + (foot - start) * (hill.max.y - block.max.y) / (hill.max.y - plain);
  slopes.push_back(slope);
}

// A segment that is entirely below a horizontal one continues the picture of the upper segment.
double GroundShape::TopOfPicture(const GroundSegment& segment) const {
  const Rect& area = segment.area;
  for (const GroundSegment& other : segments)
    if (other.IsLevel() && other.area.min.y <= area.max.y && other.area.max.y > area.max.y &&
        other.area.min.x <= area.min.x && other.area.max.x >= area.max.x)
      return TopOfPicture(other);
  return area.max.y;
}

// Layers of concrete are horizontal. Layers of earth follow the surface, but rise only gently below a steep
// hill. Otherwise the sides of the hill would continue as vertical cuts through all the soil below.
void GroundShape::BuildSoilSegments(bool isEarth) {
  // Extend the segments by a cell. Where another sprite continues the ground, the polygons to paint reach
  // half a cell beyond the ground's area.
  constexpr Vec2 below{PixelGrid::cell, PixelGrid::cell}, beside{PixelGrid::cell, 0};
  if (!isEarth) {
    for (const GroundSegment& segment : segments) {
      const Rect wider{segment.area.min - below, segment.area.max + beside};
      soilSegments.push_back(
          {wider, segment.TopAt(wider.min.x), segment.TopAt(wider.max.x), segment.pictureTop});
    }
    return;
  }
  const Vec2 first = area.min - below, last = area.max + beside;
  double lastRise = 0;
  for (double x = first.x; x < last.x - PixelGrid::cell / 2; x += PixelGrid::cell) {
    const double next = x + PixelGrid::cell, left = SoilTop(x), right = SoilTop(next);
    if (soilSegments.empty() || std::abs(right - left - lastRise) > 1e-6)
      soilSegments.push_back({{{x, first.y}, {}}, left});
    soilSegments.back().area.max.x = next;
    soilSegments.back().rightTop = right;
    lastRise = right - left;
  }
  for (GroundSegment& each : soilSegments) {
    double surface = first.y;  // nothing is painted above it, even if a neighbor is higher
    for (const GroundSegment& segment : segments)
      if (segment.area.min.x < each.area.max.x && segment.area.max.x > each.area.min.x)
        surface = std::max(surface, segment.area.max.y);
    each.area.max.y = each.pictureTop = std::min(surface, std::max(each.leftTop, each.rightTop));
  }
}

double GroundShape::SoilTop(double x) const {
  double top = -longestSide;
  for (const Vec2 each : neighbors) top = std::max(top, each.y - gentle * std::abs(x - each.x));
  for (const GroundSegment& segment : segments) {
    const double nearest = std::clamp(x, segment.area.min.x, segment.area.max.x);
    top = std::max(top, segment.TopAt(nearest) - gentle * std::abs(x - nearest));
  }
  return top;
}

void GroundShape::BuildBackWall(bool isGentle) {
  constexpr double rise = gentle * PixelGrid::cell, aboveRoom = 0.5;
  for (double x = area.min.x + PixelGrid::cell / 2; x < area.max.x; x += PixelGrid::cell) {
    double top = area.min.y;
    for (const GroundSegment& segment : segments)
      if (x > segment.area.min.x && x < segment.area.max.x) top = std::max(top, segment.TopAt(x));
    backWallTop.push_back({x, top});
  }
  if (isGentle) {
    const std::vector<Vec2> surface = backWallTop;
    for (std::size_t i = 1; i < backWallTop.size(); ++i)
      backWallTop[i].y = std::min(backWallTop[i].y, backWallTop[i - 1].y + rise);
    for (std::size_t i = backWallTop.size() - 1; i-- > 0;)
      backWallTop[i].y = std::min(backWallTop[i].y, backWallTop[i + 1].y + rise);
    for (const Rect& room : holes) {
      const double left = room.min.x - aboveRoom, right = room.max.x + aboveRoom;
      const bool isPit = std::ranges::none_of(surface, [&](Vec2 point) {
        return point.x > room.min.x && point.x < room.max.x && point.y > room.max.y;
      });
      double top = room.max.y + aboveRoom;
      if (isPit)  // else the wall would stand in the open air
        for (const Vec2 point : surface)
          if (point.x > left && point.x < right) top = std::min(top, point.y);
      for (std::size_t i = 0; i < backWallTop.size(); ++i) {
        // Beside the room, the wall slopes down like a hill. In craters, an upright edge would look odd.
        const double beside = std::max({left - surface[i].x, surface[i].x - right, 0.0});
        const double hill = top - beside * beside / 2;
        backWallTop[i].y = std::min(surface[i].y, std::max(backWallTop[i].y, hill));
      }
    }
  }
  backWallTop.front().x = area.min.x;
  backWallTop.back().x = area.max.x;
  // Keep only the points where the line bends.
  std::size_t last = 0;
  for (std::size_t i = 1; i + 1 < backWallTop.size(); ++i) {
    const Vec2 before = backWallTop[i] - backWallTop[last], after = backWallTop[i + 1] - backWallTop[i];
    if (std::abs(before.x * after.y - before.y * after.x) > 1e-6) backWallTop[++last] = backWallTop[i];
  }
  backWallTop[++last] = backWallTop.back();
  backWallTop.resize(last + 1);
}

double GroundShape::BackWallTopAt(double x) const {
  const auto right = std::ranges::upper_bound(backWallTop, x, {}, &Vec2::x);
  if (right == backWallTop.begin()) return right->y;
  const Vec2 left = *std::prev(right);
  if (right == backWallTop.end()) return left.y;
  return Lerp(left.y, right->y, (x - left.x) / (right->x - left.x));
}

void GroundShape::FindSurfaces() {
  for (const GroundSegment& segment : segments) {
    if (!segment.IsLevel()) continue;
    const double top = segment.area.max.y;
    std::vector<Surface> open{{segment.area.min.x, segment.area.max.x, top}};
    for (const GroundSegment& other : segments)
      if (other.area.min.y <= top && other.area.max.y > top) {
        const auto [from, to] = other.Above(top);
        Cover(open, from, to);
      }
    for (const Rect& hole : holes)
      if (hole.min.y < top && hole.max.y >= top) Cover(open, hole.min.x, hole.max.x);
    surfaces.insert(surfaces.end(), open.begin(), open.end());
  }
}

std::vector<GroundSegment> GroundShape::Slopes() const {
  std::vector<GroundSegment> slopes;
  for (const GroundSegment& segment : segments) {
    if (segment.IsLevel() || segment.pictureTop != segment.area.max.y) continue;
    std::vector<Surface> open{{segment.area.min.x, segment.area.max.x}};
    const double foot = std::min(segment.leftTop, segment.rightTop);
    for (const GroundSegment& step : segments) {
      if (!step.IsLevel() || step.area.min.y > foot || step.area.max.y <= foot) continue;
      const auto [from, to] = segment.Above(step.area.max.y);
      if (segment.leftTop > segment.rightTop)
        Cover(open, std::max(to, step.area.min.x), std::max(to, step.area.max.x));
      else
        Cover(open, std::min(from, step.area.min.x), std::min(from, step.area.max.x));
    }
    for (const Surface& each : open) {
      GroundSegment slope = SegmentUnder({each.left, segment.TopAt(each.left)},
                                         {each.right, segment.TopAt(each.right)}, segment.area.min.y);
      slope.pictureTop = slope.area.max.y;
      slopes.push_back(slope);
    }
  }
  return slopes;
}

// Cuts a hole with rounded corners. A hole at the bottom of a block is a room and gets a flat floor.
void GroundShape::CutHole(PixelGrid& pixels, const Rect& hole) const {
  const bool isRoom =
      std::ranges::any_of(blocks, [&](const Rect& block) { return block.min.y == hole.min.y; });
  for (double y = hole.min.y; y < hole.max.y - PixelGrid::cell / 2; y += PixelGrid::cell) {
    const double toTop = hole.max.y - y,
                 toFloor = isRoom ? holeCornerRadius : y - hole.min.y + PixelGrid::cell;
    const double rise = std::max(0.0, holeCornerRadius - std::min(toTop, toFloor));
    const double inset = holeCornerRadius - std::sqrt(holeCornerRadius * holeCornerRadius - rise * rise);
    pixels.Fill({{hole.min.x + inset, y}, {hole.max.x - inset, y + PixelGrid::cell}}, false);
  }
}

}  // namespace quill
