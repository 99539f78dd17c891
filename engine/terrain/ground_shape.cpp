#include "engine/terrain/ground_shape.h"

#include <algorithm>
#include <cmath>

namespace quill {

namespace {

constexpr double longestSide = 1000;  // a mistyped block would take up all memory
constexpr double hollowCorner = 1.5;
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

Bank BankUnder(Vec2 from, Vec2 to, double bottom) {
  return {{{from.x, bottom}, {to.x, std::max(from.y, to.y)}}, from.y, to.y};
}

void Fill(PixelGrid& pixels, const Bank& bank) {
  if (bank.IsLevel()) return pixels.Fill(bank.area, true);
  constexpr double half = PixelGrid::cell / 2;
  const Vec2 first = bank.area.min + Vec2{half, half};
  for (int x = pixels.ColumnAt(first.x); x <= pixels.ColumnAt(bank.area.max.x - half); ++x)
    for (int y = pixels.RowAt(first.y); y < pixels.Height(); ++y) {
      const Vec2 center = pixels.CenterOf(x, y);
      const double covered =
          (bank.TopAt(center.x) - center.y) / PixelGrid::cell + 0.5;  // a hard edge would have steps
      if (covered <= 0) break;
      pixels.SetOriginal(x, y, std::max(pixels.At(x, y), static_cast<int>(std::min(covered, 1.0) * 255)));
    }
}

}  // namespace

std::pair<double, double> Bank::Above(double height) const {
  const auto [left, right] = std::pair(area.min.x, area.max.x);
  if (IsLevel()) return {left, right};
  const double share = std::clamp((height - leftTop) / (rightTop - leftTop), 0.0, 1.0);
  const double crossing = Lerp(left, right, share);
  return leftTop > rightTop ? std::pair(left, crossing) : std::pair(crossing, right);
}

GroundShape::GroundShape(std::vector<Rect> blocks, std::vector<Rect> holes, const std::vector<Polygon>& hills,
                         Vec2 outskirts, std::vector<Vec2> neighbors, bool isLayered)
    : blocks(std::move(blocks)), holes(std::move(holes)), neighbors(std::move(neighbors)) {
  HeapUp(hills, outskirts);
  std::vector<Vec2> corners;
  for (const Bank& bank : banks) corners.insert(corners.end(), {bank.area.min, bank.area.max});
  area = BoxOf(corners);
  if (const Vec2 size = area.Size(); !(std::max(size.x, size.y) <= longestSide))
    throw std::runtime_error(fmt::format("ground of {:g} by {:g} units is too large", size.x, size.y));
  LayStrata(isLayered);
  FindSurfaces();
  RaiseBackWall(isLayered);
}

PixelGrid GroundShape::Pixels() const {
  PixelGrid pixels(area.min, static_cast<int>(std::lround(area.Size().x / PixelGrid::cell)),
                   static_cast<int>(std::lround(area.Size().y / PixelGrid::cell)));
  for (const Bank& bank : banks) Fill(pixels, bank);
  for (const Rect& hole : holes) Hollow(pixels, hole);
  return pixels;
}

void GroundShape::HeapUp(const std::vector<Polygon>& hills, Vec2 outskirts) {
  std::vector<Bank> slopes;
  SlopeDown(outskirts, slopes);
  for (const Rect& block : blocks) banks.push_back({block, block.max.y, block.max.y});
  for (const Polygon& hill : hills)
    for (std::size_t i = 1; i < hill.size(); ++i)
      if (hill[i].x > hill[i - 1].x) slopes.push_back(BankUnder(hill[i - 1], hill[i], BoxOf(hill).min.y));
  banks.insert(banks.end(), slopes.begin(), slopes.end());
  // Lower banks are painted last, because they continue as layers below whatever stands on them.
  std::ranges::stable_sort(banks, [](const Bank& a, const Bank& b) { return a.area.max.y > b.area.max.y; });
  for (Bank& bank : banks) bank.artTop = ArtTop(bank);
}

void GroundShape::SlopeDown(Vec2 outskirts, std::vector<Bank>& slopes) {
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
  if (bottom < plain)  // the plain is beside the hill, not below it
    for (Rect& block : blocks)
      if (block.min.x == start) block.min.x = foot;
  const Bank slope = BankUnder(hill.max, {foot, plain}, bottom);
  for (Rect& block : blocks)  // the hill's lower layers end at the slope, too
    if (block.max.x >= start && block.max.x < foot && block.max.y < slope.TopAt(block.max.x))
      block.max.x = start + (foot - start) * (hill.max.y - block.max.y) / (hill.max.y - plain);
  slopes.push_back(slope);
}

// If the bank is entirely below a level one, it continues that bank's picture.
double GroundShape::ArtTop(const Bank& bank) const {
  const Rect& area = bank.area;
  for (const Bank& other : banks)
    if (other.IsLevel() && other.area.min.y <= area.max.y && other.area.max.y > area.max.y &&
        other.area.min.x <= area.min.x && other.area.max.x >= area.max.x)
      return ArtTop(other);
  return area.max.y;
}

// Layers of concrete are level. Layers of earth follow the surface but are never steep: they rise to meet
// those of a hill. Otherwise the sides of a hill would continue as vertical cuts through all the soil below.
void GroundShape::LayStrata(bool isLayered) {
  // Where another sprite continues the ground, polygons extend half a cell beyond the area.
  constexpr Vec2 below{PixelGrid::cell, PixelGrid::cell}, beside{PixelGrid::cell, 0};
  if (!isLayered) {
    for (const Bank& bank : banks) {
      const Rect wider{bank.area.min - below, bank.area.max + beside};
      strata.push_back({wider, bank.TopAt(wider.min.x), bank.TopAt(wider.max.x), bank.artTop});
    }
    return;
  }
  const Vec2 first = area.min - below, last = area.max + beside;
  double lastRise = 0;
  for (double x = first.x; x < last.x - PixelGrid::cell / 2; x += PixelGrid::cell) {
    const double next = x + PixelGrid::cell, left = StrataTop(x), right = StrataTop(next);
    if (strata.empty() || std::abs(right - left - lastRise) > 1e-6)
      strata.push_back({{{x, first.y}, {}}, left});
    strata.back().area.max.x = next;
    strata.back().rightTop = right;
    lastRise = right - left;
  }
  for (Bank& each : strata) {
    double surface = first.y;  // nothing is painted above it, even if a neighbor is higher
    for (const Bank& bank : banks)
      if (bank.area.min.x < each.area.max.x && bank.area.max.x > each.area.min.x)
        surface = std::max(surface, bank.area.max.y);
    each.area.max.y = each.artTop = std::min(surface, std::max(each.leftTop, each.rightTop));
  }
}

double GroundShape::StrataTop(double x) const {
  double top = -longestSide;
  for (const Vec2 each : neighbors) top = std::max(top, each.y - gentle * std::abs(x - each.x));
  for (const Bank& bank : banks) {
    const double nearest = std::clamp(x, bank.area.min.x, bank.area.max.x);
    top = std::max(top, bank.TopAt(nearest) - gentle * std::abs(x - nearest));
  }
  return top;
}

void GroundShape::RaiseBackWall(bool isGentle) {
  constexpr double rise = gentle * PixelGrid::cell, aboveRoom = 0.5;
  for (double x = area.min.x + PixelGrid::cell / 2; x < area.max.x; x += PixelGrid::cell) {
    double top = area.min.y;
    for (const Bank& bank : banks)
      if (x > bank.area.min.x && x < bank.area.max.x) top = std::max(top, bank.TopAt(x));
    backWall.push_back({x, top});
  }
  if (isGentle) {
    const std::vector<Vec2> surface = backWall;
    for (std::size_t i = 1; i < backWall.size(); ++i)
      backWall[i].y = std::min(backWall[i].y, backWall[i - 1].y + rise);
    for (std::size_t i = backWall.size() - 1; i-- > 0;)
      backWall[i].y = std::min(backWall[i].y, backWall[i + 1].y + rise);
    for (const Rect& room : holes) {
      const auto surfaceAt = [&](double x) {
        const auto right = std::ranges::upper_bound(surface, x, {}, &Vec2::x);
        return right == surface.end() ? surface.back().y : right->y;
      };
      const double left = room.min.x - aboveRoom, right = room.max.x + aboveRoom;
      const bool isPit = std::ranges::none_of(surface, [&](Vec2 point) {
        return point.x > room.min.x && point.x < room.max.x && point.y > room.max.y;
      });
      const double top = isPit ? std::min(surfaceAt(left), surfaceAt(right)) : room.max.y + aboveRoom;
      for (std::size_t i = 0; i < backWall.size(); ++i)
        if (surface[i].x > left && surface[i].x < right)
          backWall[i].y = std::min(surface[i].y, std::max(backWall[i].y, top));
    }
  }
  backWall.front().x = area.min.x;
  backWall.back().x = area.max.x;
  // Keep only the points where the line bends.
  std::size_t last = 0;
  for (std::size_t i = 1; i + 1 < backWall.size(); ++i) {
    const Vec2 before = backWall[i] - backWall[last], after = backWall[i + 1] - backWall[i];
    if (std::abs(before.x * after.y - before.y * after.x) > 1e-6) backWall[++last] = backWall[i];
  }
  backWall[++last] = backWall.back();
  backWall.resize(last + 1);
}

double GroundShape::BackWallAt(double x) const {
  const auto right = std::ranges::upper_bound(backWall, x, {}, &Vec2::x);
  if (right == backWall.begin()) return right->y;
  const Vec2 left = *std::prev(right);
  if (right == backWall.end()) return left.y;
  return Lerp(left.y, right->y, (x - left.x) / (right->x - left.x));
}

void GroundShape::FindSurfaces() {
  for (const Bank& bank : banks) {
    if (!bank.IsLevel()) continue;
    const double top = bank.area.max.y;
    std::vector<Surface> open{{bank.area.min.x, bank.area.max.x, top}};
    for (const Bank& other : banks)
      if (other.area.min.y <= top && other.area.max.y > top) {
        const auto [from, to] = other.Above(top);
        Cover(open, from, to);
      }
    for (const Rect& hole : holes)
      if (hole.min.y < top && hole.max.y >= top) Cover(open, hole.min.x, hole.max.x);
    surfaces.insert(surfaces.end(), open.begin(), open.end());
  }
}

std::vector<Bank> GroundShape::Slopes() const {
  std::vector<Bank> slopes;
  for (const Bank& bank : banks) {
    if (bank.IsLevel() || bank.artTop != bank.area.max.y) continue;
    std::vector<Surface> open{{bank.area.min.x, bank.area.max.x}};
    const double foot = std::min(bank.leftTop, bank.rightTop);
    for (const Bank& step : banks) {
      if (!step.IsLevel() || step.area.min.y > foot || step.area.max.y <= foot) continue;
      const auto [from, to] = bank.Above(step.area.max.y);
      if (bank.leftTop > bank.rightTop)
        Cover(open, std::max(to, step.area.min.x), std::max(to, step.area.max.x));
      else
        Cover(open, std::min(from, step.area.min.x), std::min(from, step.area.max.x));
    }
    for (const Surface& each : open) {
      Bank slope = BankUnder({each.left, bank.TopAt(each.left)}, {each.right, bank.TopAt(each.right)},
                             bank.area.min.y);
      slope.artTop = slope.area.max.y;
      slopes.push_back(slope);
    }
  }
  return slopes;
}

// Cuts a hole with rounded corners. A hole at the bottom of a block is a room and gets a flat floor.
void GroundShape::Hollow(PixelGrid& pixels, const Rect& hole) const {
  const bool isRoom =
      std::ranges::any_of(blocks, [&](const Rect& block) { return block.min.y == hole.min.y; });
  for (double y = hole.min.y; y < hole.max.y - PixelGrid::cell / 2; y += PixelGrid::cell) {
    const double toTop = hole.max.y - y, toFloor = isRoom ? hollowCorner : y - hole.min.y + PixelGrid::cell;
    const double rise = std::max(0.0, hollowCorner - std::min(toTop, toFloor));
    const double inset = hollowCorner - std::sqrt(hollowCorner * hollowCorner - rise * rise);
    pixels.Fill({{hole.min.x + inset, y}, {hole.max.x - inset, y + PixelGrid::cell}}, false);
  }
}

}  // namespace quill
