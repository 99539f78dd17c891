#include "engine/terrain/tracer.h"

#include <algorithm>
#include <cmath>

#include "engine/data/convex_pieces.h"

namespace quill {

namespace {

constexpr double smallestPiece = 0.004;  // in square units; smaller slivers only cause physics problems

double DistanceToLine(Vec2 point, Vec2 from, Vec2 to) {
  const Vec2 along = to - from;
  const double length = along.LengthSquared();
  const double share = length > 0 ? std::clamp(Dot(point - from, along) / length, 0.0, 1.0) : 0;
  return (from + along * share - point).Length();
}

void KeepFarPoints(const std::vector<Vec2>& line, std::size_t from, std::size_t to, double tolerance,
                   std::vector<bool>& kept) {
  double farthest = tolerance;
  std::size_t split = 0;
  for (std::size_t i = from + 1; i < to; ++i) {
    const double distance = DistanceToLine(line[i], line[from], line[to]);
    if (distance <= farthest) continue;
    farthest = distance;
    split = i;
  }
  if (split == 0) return;
  kept[split] = true;
  KeepFarPoints(line, from, split, tolerance, kept);
  KeepFarPoints(line, split, to, tolerance, kept);
}

// Simplifies a closed line without a repeated last point. The result is empty if no area is left.
void SimplifyLoop(std::vector<Vec2>& loop, double tolerance) {
  const auto farthest = std::ranges::max_element(
      loop, [&](Vec2 a, Vec2 b) { return (a - loop[0]).LengthSquared() < (b - loop[0]).LengthSquared(); });
  std::vector<Vec2> there(loop.begin(), farthest + 1), back(farthest, loop.end());
  back.push_back(loop[0]);
  Simplify(there, tolerance);
  Simplify(back, tolerance);
  there.insert(there.end(), back.begin() + 1, back.end() - 1);
  loop = std::move(there);
  if (loop.size() < 3) loop.clear();
}

// A completely solid rectangle, which is the most common case.
Shape SolidRectangle(const Samples& samples) {
  const int width = samples.width, height = samples.height;
  return {.pieces = {{samples.PositionOf(0, height), samples.PositionOf(0, 0), samples.PositionOf(width, 0),
                      samples.PositionOf(width, height)}}};
}

}  // namespace

std::optional<bool> Samples::UniformSolidity(int fromRow, int toRow) const {
  static_assert(halfAlpha == 128);  // so a sample's highest bit tells whether it is solid
  int any = 0, all = 255;
  for (int y = fromRow; y <= toRow; ++y) {
    const std::uint8_t* row = first + y * stride;
    for (int x = 0; x <= width; ++x) {
      any |= row[x];
      all &= row[x];
    }
    if (any >= halfAlpha && all < halfAlpha) return {};
  }
  return all >= halfAlpha;
}

void Simplify(std::vector<Vec2>& line, double tolerance) {
  if (line.size() < 3) return;
  std::vector<bool> kept(line.size());
  kept.front() = kept.back() = true;
  KeepFarPoints(line, 0, line.size() - 1, tolerance, kept);
  std::size_t count = 0;
  for (std::size_t i = 0; i < line.size(); ++i)
    if (kept[i]) line[count++] = line[i];
  line.resize(count);
}

void Tracer::Link(int from, int to, bool border) {
  crossings[from].next = to;
  crossings[from].border = border;
  used.push_back(from);
}

// Sets the point between two neighboring samples where alpha passes one half, and returns its index. Each
// sample has three indices: for itself, for the point to its right and for the point above.
int Tracer::SetCrossing(const Samples& samples, int x, int y, bool upwards) {
  const int number = 3 * (y * (samples.width + 1) + x) + (upwards ? 2 : 1);
  const int a = samples.AlphaAt(x, y), b = upwards ? samples.AlphaAt(x, y + 1) : samples.AlphaAt(x + 1, y);
  const double share = (halfAlpha - 0.5 - a) / (b - a);
  Vec2 point = samples.PositionOf(x, y);
  (upwards ? point.y : point.x) += share * samples.spacing;
  crossings[number].point = point;
  return number;
}

// Follows the rectangle's border once, with the inside on the left.
void Tracer::LinkCrossingsAlongBorder(const Samples& samples) {
  const int width = samples.width, height = samples.height;
  const auto solid = [&](int x, int y) { return samples.AlphaAt(x, y) >= halfAlpha; };
  const auto corner = [&](int x, int y) {
    const int number = 3 * (y * (width + 1) + x);
    crossings[number].point = samples.PositionOf(x, y);
    return number;
  };
  int open = -1;  // index where the current solid stretch began, or -1
  bool isSolid = solid(0, 0);
  if (isSolid) open = corner(0, 0);
  const auto step = [&](int x, int y, int toX, int toY) {
    const bool next = solid(toX, toY);
    const bool isCorner = (toX == 0 || toX == width) && (toY == 0 || toY == height);
    if (next != isSolid) {
      const int crossing = SetCrossing(samples, std::min(x, toX), std::min(y, toY), x == toX);
      if (isSolid) Link(open, crossing, true);
      open = next ? crossing : -1;
    }
    if (next && isCorner) {
      const int here = corner(toX, toY);
      Link(open, here, true);
      open = here;
    }
    isSolid = next;
  };
  for (int x = 0; x < width; ++x) step(x, 0, x + 1, 0);
  for (int y = 0; y < height; ++y) step(width, y, width, y + 1);
  for (int x = width; x > 0; --x) step(x, height, x - 1, height);
  for (int y = height; y > 0; --y) step(0, y, 0, y - 1);
}

// Solid samples that only touch diagonally stay separate, as in `ConnectedParts`.
void Tracer::LinkCrossingsInSquares(const Samples& samples) {
  for (int y = 0; y < samples.height; ++y) {
    // Rows that are all solid or all empty have no outline.
    if (samples.UniformSolidity(y, y + 1).has_value()) continue;
    for (int x = 0; x < samples.width; ++x) {
      const bool solid[4] = {samples.AlphaAt(x, y) >= halfAlpha, samples.AlphaAt(x + 1, y) >= halfAlpha,
                             samples.AlphaAt(x + 1, y + 1) >= halfAlpha,
                             samples.AlphaAt(x, y + 1) >= halfAlpha};
      const int count = solid[0] + solid[1] + solid[2] + solid[3];
      if (count == 0 || count == 4) continue;
      const auto side = [&](int i) {
        switch (i) {
          case 0:
            return SetCrossing(samples, x, y, false);
          case 1:
            return SetCrossing(samples, x + 1, y, true);
          case 2:
            return SetCrossing(samples, x, y + 1, false);
          default:
            return SetCrossing(samples, x, y, true);
        }
      };
      // Find each run of solid corners, counter-clockwise. Link the side after the run's last corner
      // to the side before its first corner.
      for (int begin = 0; begin < 4; ++begin) {
        if (solid[(begin + 3) % 4] || !solid[begin]) continue;
        int end = begin;
        while (solid[(end + 1) % 4]) end = (end + 1) % 4;
        Link(side(end), side((begin + 3) % 4), false);
      }
    }
  }
}

// Moves the loop that begins at `start` to `loop`. Leaves `loop` empty if that loop was taken before.
void Tracer::ExtractLoop(int start) {
  loop.clear();
  for (int at = start; at >= 0 && crossings[at].next >= 0;) {
    loop.push_back(at);
    at = std::exchange(crossings[at].next, -1);
  }
}

// Simplifies the loop, and adds the parts that don't run along the rectangle's border to `outline`.
Polygon Tracer::BuildPolygon(std::vector<Shape::Stretch>& outline) const {
  const std::size_t count = loop.size();
  const auto at = [&](std::size_t i) -> const Crossing& { return crossings[loop[i % count]]; };
  // Start where the loop leaves the border, so that no stretch is cut in two.
  std::size_t begin = 0;
  while (begin < count && !(at(begin + count - 1).border && !at(begin).border)) ++begin;
  Polygon polygon;
  polygon.reserve(count);
  if (begin == count) {  // all of it runs along the border, or none of it
    for (const int each : loop) polygon.push_back(crossings[each].point);
    if (at(0).border) return polygon;
    SimplifyLoop(polygon, tolerance);
    if (!polygon.empty()) outline.push_back({polygon, true});
    return polygon;
  }
  for (std::size_t i = 0; i < count;) {
    const Crossing& from = at(begin + i);
    if (from.border) {
      polygon.push_back(from.point);
      ++i;
      continue;
    }
    std::vector<Vec2> stretch;
    stretch.reserve(count + 1 - i);
    stretch.push_back(from.point);
    for (; !at(begin + i).border && i < count; ++i) stretch.push_back(at(begin + i + 1).point);
    Simplify(stretch, tolerance);
    polygon.insert(polygon.end(), stretch.begin(), stretch.end() - 1);
    outline.push_back({std::move(stretch), false});
  }
  return polygon;
}

Shape Tracer::Trace(const Samples& samples) {
  if (const std::optional<bool> solid = samples.UniformSolidity(0, samples.height))
    return *solid ? SolidRectangle(samples) : Shape{};
  // Links don't need to be reset: `ExtractLoop` has removed those of earlier traces.
  const std::size_t count = 3 * std::size_t(samples.width + 1) * (samples.height + 1);
  if (crossings.size() < count) crossings.resize(count);
  used.clear();
  LinkCrossingsAlongBorder(samples);
  LinkCrossingsInSquares(samples);

  Shape shape;
  std::vector<Polygon> loops;
  for (const int start : used) {
    ExtractLoop(start);
    if (loop.empty()) continue;
    Polygon polygon = BuildPolygon(shape.outline);
    if (polygon.size() >= 3) loops.push_back(std::move(polygon));
  }
  shape.pieces = SplitIntoConvex(loops);
  std::erase_if(shape.pieces, [](const Polygon& each) { return !(Area(each) >= smallestPiece); });
  return shape;
}

}  // namespace quill
