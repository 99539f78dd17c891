#include "engine/terrain/tracer.h"

#include <algorithm>
#include <cmath>

#include "engine/data/convex_pieces.h"

namespace quill {

namespace {

constexpr double smallestPiece = 0.004;  // square units; slivers only trouble the physics

double DistanceToLine(Vec2 point, Vec2 from, Vec2 to) {
  const Vec2 along = to - from;
  const double length = along.LengthSquared();
  const double share = length > 0 ? std::clamp(Dot(point - from, along) / length, 0.0, 1.0) : 0;
  return (from + along * share - point).Length();
}

void KeepFar(const std::vector<Vec2>& line, std::size_t from, std::size_t to, double tolerance,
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
  KeepFar(line, from, split, tolerance, kept);
  KeepFar(line, split, to, tolerance, kept);
}

// A closed line without its repeated last point; empty when nothing with an area is left.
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

// Most of the ground is like this.
Shape WholeOf(const Samples& samples) {
  const int width = samples.width, height = samples.height;
  return {.pieces = {{samples.Place(0, height), samples.Place(0, 0), samples.Place(width, 0),
                      samples.Place(width, height)}}};
}

}  // namespace

std::optional<bool> Samples::IsSolid(int fromRow, int toRow) const {
  static_assert(halfAlpha == 128);  // one bit tells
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
  KeepFar(line, 0, line.size() - 1, tolerance, kept);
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

// The point between two neighbouring samples at which alpha passes one half. Numbers: three for each sample,
// itself, the way to its right and the way up.
int Tracer::Across(const Samples& samples, int x, int y, bool upwards) {
  const int number = 3 * (y * (samples.width + 1) + x) + (upwards ? 2 : 1);
  const int a = samples.At(x, y), b = upwards ? samples.At(x, y + 1) : samples.At(x + 1, y);
  const double share = (halfAlpha - 0.5 - a) / (b - a);
  Vec2 point = samples.Place(x, y);
  (upwards ? point.y : point.x) += share * samples.spacing;
  crossings[number].point = point;
  return number;
}

// Walks once around the rectangle, its inside on the left.
void Tracer::LinkBorder(const Samples& samples) {
  const int width = samples.width, height = samples.height;
  const auto solid = [&](int x, int y) { return samples.At(x, y) >= halfAlpha; };
  const auto corner = [&](int x, int y) {
    const int number = 3 * (y * (width + 1) + x);
    crossings[number].point = samples.Place(x, y);
    return number;
  };
  int open = -1;  // where the solid stretch began that goes on
  bool isSolid = solid(0, 0);
  if (isSolid) open = corner(0, 0);
  const auto step = [&](int x, int y, int toX, int toY) {
    const bool next = solid(toX, toY);
    const bool isCorner = (toX == 0 || toX == width) && (toY == 0 || toY == height);
    if (next != isSolid) {
      const int crossing = Across(samples, std::min(x, toX), std::min(y, toY), x == toX);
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

// Solid corners that only touch over a square's diagonal stay apart, as they do when parts are counted.
void Tracer::LinkInside(const Samples& samples) {
  for (int y = 0; y < samples.height; ++y) {
    if (samples.IsSolid(y, y + 1).has_value()) continue;  // no outline comes through
    for (int x = 0; x < samples.width; ++x) {
      const bool solid[4] = {samples.At(x, y) >= halfAlpha, samples.At(x + 1, y) >= halfAlpha,
                             samples.At(x + 1, y + 1) >= halfAlpha, samples.At(x, y + 1) >= halfAlpha};
      const int count = solid[0] + solid[1] + solid[2] + solid[3];
      if (count == 0 || count == 4) continue;
      const auto side = [&](int i) {
        switch (i) {
          case 0:
            return Across(samples, x, y, false);
          case 1:
            return Across(samples, x + 1, y, true);
          case 2:
            return Across(samples, x, y + 1, false);
          default:
            return Across(samples, x, y, true);
        }
      };
      // Counter-clockwise around the square, every solid run is closed from its end back to its beginning.
      for (int begin = 0; begin < 4; ++begin) {
        if (solid[(begin + 3) % 4] || !solid[begin]) continue;
        int end = begin;
        while (solid[(end + 1) % 4]) end = (end + 1) % 4;
        Link(side(end), side((begin + 3) % 4), false);
      }
    }
  }
}

// The loop that begins here; empty where it was taken before.
void Tracer::TakeLoop(int start) {
  loop.clear();
  for (int at = start; at >= 0 && crossings[at].next >= 0;) {
    loop.push_back(at);
    at = std::exchange(crossings[at].next, -1);
  }
}

// Simplifies the loop, and notes what of it does not run along the rectangle's border.
Polygon Tracer::PolygonOfLoop(std::vector<Shape::Stretch>& outline) const {
  const std::size_t count = loop.size();
  const auto at = [&](std::size_t i) -> const Crossing& { return crossings[loop[i % count]]; };
  // Begin where the outline enters from the border, so that no stretch is cut in two.
  std::size_t begin = 0;
  while (begin < count && !(at(begin + count - 1).border && !at(begin).border)) ++begin;
  Polygon polygon;
  polygon.reserve(count);
  if (begin == count) {  // all of it runs along the border, or nothing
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
  if (const std::optional<bool> solid = samples.IsSolid(0, samples.height))
    return *solid ? WholeOf(samples) : Shape{};
  // What earlier traces linked, they took out again.
  const std::size_t count = 3 * std::size_t(samples.width + 1) * (samples.height + 1);
  if (crossings.size() < count) crossings.resize(count);
  used.clear();
  LinkBorder(samples);
  LinkInside(samples);

  Shape shape;
  std::vector<Polygon> loops;
  for (const int start : used) {
    TakeLoop(start);
    if (loop.empty()) continue;
    Polygon polygon = PolygonOfLoop(shape.outline);
    if (polygon.size() >= 3) loops.push_back(std::move(polygon));
  }
  shape.pieces = FillWithConvex(loops);
  std::erase_if(shape.pieces, [](const Polygon& each) { return !(Area(each) >= smallestPiece); });
  return shape;
}

}  // namespace quill
