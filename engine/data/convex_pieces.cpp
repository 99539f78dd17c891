#include "engine/data/convex_pieces.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <numeric>
#include <tuple>

namespace quill {

namespace {

constexpr double flat = 1e-9;  // twice the area below which a triangle counts as a line

double Turn(Vec2 a, Vec2 b, Vec2 c) { return Cross(b - a, c - b); }

// Triangulates a polygon by ear clipping. Each hole is first joined to the outline by a bridge, an edge that
// the outline then follows in both directions.
class EarClipper {
 public:
  EarClipper(const std::vector<Vec2>& points, std::vector<Corners>& triangles)
      : points(points), triangles(triangles) {}

  void Clip(std::vector<int> outline, std::vector<std::vector<int>> holes) {
    ring = std::move(outline);
    // Connect the holes from right to left, so that no bridge crosses a hole that isn't connected yet.
    std::ranges::sort(holes, [&](const auto& a, const auto& b) {
      return points[a[Rightmost(a)]].x > points[b[Rightmost(b)]].x;
    });
    for (std::size_t i = 0; i < holes.size(); ++i) Bridge(holes, i);
    while (ring.size() > 3) CutEar();
    if (ring.size() == 3 && Turn(At(0), At(1), At(2)) > flat) triangles.push_back(ring);
  }

 private:
  Vec2 At(std::size_t i) const { return points[ring[i % ring.size()]]; }

  std::size_t Rightmost(const std::vector<int>& loop) const {
    return std::ranges::max_element(loop, [&](int a, int b) { return points[a].x < points[b].x; }) -
           loop.begin();
  }

  bool Crosses(Vec2 a, Vec2 b, const std::vector<int>& loop) const {
    for (std::size_t i = 0; i < loop.size(); ++i) {
      const Vec2 c = points[loop[i]], d = points[loop[(i + 1) % loop.size()]];
      if (c == a || c == b || d == a || d == b) continue;
      if (Cross(b - a, c - a) * Cross(b - a, d - a) <= 0 && Cross(d - c, a - c) * Cross(d - c, b - c) <= 0)
        return true;
    }
    return false;
  }

  // True if the direction from corner `i` to a point leads into the polygon.
  bool Opens(std::size_t i, Vec2 towards) const {
    const Vec2 before = At(i + ring.size() - 1), here = At(i), after = At(i + 1);
    const bool leftOfEntry = Cross(here - before, towards - here) > 0;
    const bool leftOfExit = Cross(after - here, towards - here) > 0;
    return Turn(before, here, after) >= 0 ? leftOfEntry && leftOfExit : leftOfEntry || leftOfExit;
  }

  void Bridge(const std::vector<std::vector<int>>& holes, std::size_t index) {
    const std::vector<int>& hole = holes[index];
    const std::size_t start = Rightmost(hole);
    const Vec2 from = points[hole[start]];
    std::size_t best = ring.size();
    double bestDistance = std::numeric_limits<double>::max();
    for (std::size_t i = 0; i < ring.size(); ++i) {
      const double distance = (At(i) - from).LengthSquared();
      if (distance >= bestDistance || !Opens(i, from) || Crosses(from, At(i), ring)) continue;
      if (std::any_of(holes.begin() + index, holes.end(),
                      [&](const auto& other) { return Crosses(from, At(i), other); }))
        continue;
      best = i;
      bestDistance = distance;
    }
    // No bridge is possible: the hole is tiny and touches the outline. Leave it out, which fills it.
    if (best == ring.size()) return;
    std::vector<int> joined(ring.begin(), ring.begin() + best + 1);
    for (std::size_t i = 0; i <= hole.size(); ++i) joined.push_back(hole[(start + i) % hole.size()]);
    joined.insert(joined.end(), ring.begin() + best, ring.end());
    ring = std::move(joined);
  }

  bool IsEar(std::size_t i) const {
    const Vec2 a = At(i + ring.size() - 1), b = At(i), c = At(i + 1);
    if (Turn(a, b, c) <= flat) return false;
    for (std::size_t k = 2; k + 1 < ring.size(); ++k) {
      const Vec2 p = At(i + k);
      if (p == a || p == b || p == c) continue;
      if (Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0) return false;
    }
    return true;
  }

  void CutEar() {
    const std::size_t count = ring.size();
    for (std::size_t tried = 0; tried < count; ++tried) {
      // Continue after the last ear. Always starting at the same corner would create fans of long thin
      // triangles, which merge badly.
      const std::size_t i = (next + tried) % count;
      const bool isLine = std::abs(Turn(At(i + count - 1), At(i), At(i + 1))) <= flat;
      if (!isLine && !IsEar(i)) continue;
      if (!isLine) triangles.push_back({ring[(i + count - 1) % count], ring[i], ring[(i + 1) % count]});
      ring.erase(ring.begin() + i);
      next = i + 1;
      return;
    }
    // No ear is left, because the outline crosses itself slightly, as simplified outlines may. Drop the
    // smallest corner.
    std::size_t smallest = 0;
    for (std::size_t i = 1; i < count; ++i)
      if (std::abs(Turn(At(i + count - 1), At(i), At(i + 1))) <
          std::abs(Turn(At(smallest + count - 1), At(smallest), At(smallest + 1))))
        smallest = i;
    ring.erase(ring.begin() + smallest);
  }

  const std::vector<Vec2>& points;
  std::vector<Corners>& triangles;
  std::vector<int> ring;
  std::size_t next = 0;
};

}  // namespace

std::vector<Corners> Triangulate(std::span<const Polygon> loops) {
  std::vector<Vec2> points;
  std::vector<std::vector<int>> numbers(loops.size());
  for (std::size_t i = 0; i < loops.size(); ++i)
    for (const Vec2& point : loops[i]) {
      numbers[i].push_back(static_cast<int>(points.size()));
      points.push_back(point);
    }
  // A hole belongs to the smallest outline around it.
  std::vector<int> owner(loops.size(), -1);
  for (std::size_t hole = 0; hole < loops.size(); ++hole) {
    if (Area(loops[hole]) >= 0) continue;
    double smallest = std::numeric_limits<double>::max();
    for (std::size_t i = 0; i < loops.size(); ++i) {
      const double area = Area(loops[i]);
      if (area <= 0 || area >= smallest || !Contains(loops[i], loops[hole][0])) continue;
      smallest = area;
      owner[hole] = static_cast<int>(i);
    }
  }
  std::vector<Corners> triangles;
  for (std::size_t i = 0; i < loops.size(); ++i) {
    if (Area(loops[i]) <= 0) continue;
    std::vector<std::vector<int>> holes;
    for (std::size_t hole = 0; hole < loops.size(); ++hole)
      if (owner[hole] == static_cast<int>(i)) holes.push_back(numbers[hole]);
    EarClipper(points, triangles).Clip(std::move(numbers[i]), std::move(holes));
  }
  return triangles;
}

namespace {

// A side shared by two pieces.
struct SharedSide {
  double length;  // squared
  int from, to;
  int left, right;  // the pieces on both sides
};

std::vector<SharedSide> SharedSides(std::span<const Vec2> points, const std::vector<Corners>& pieces) {
  struct HalfSide {
    int low, high, piece;
    bool upwards;
  };
  std::vector<HalfSide> halves;
  for (int piece = 0; piece < static_cast<int>(pieces.size()); ++piece)
    for (std::size_t i = 0; i < pieces[piece].size(); ++i) {
      const int a = pieces[piece][i], b = pieces[piece][(i + 1) % pieces[piece].size()];
      halves.push_back({std::min(a, b), std::max(a, b), piece, a < b});
    }
  std::ranges::sort(halves, [](const HalfSide& a, const HalfSide& b) {
    return std::tie(a.low, a.high, a.upwards, a.piece) < std::tie(b.low, b.high, b.upwards, b.piece);
  });
  std::vector<SharedSide> sides;
  for (std::size_t i = 1; i < halves.size(); ++i) {
    const HalfSide &down = halves[i - 1], &up = halves[i];
    if (down.low == up.low && down.high == up.high && !down.upwards && up.upwards)
      sides.push_back(
          {(points[up.low] - points[up.high]).LengthSquared(), up.low, up.high, up.piece, down.piece});
  }
  return sides;
}

// Merges two pieces. In `a` the shared side runs from → to, in `b` it runs to → from.
Corners Joined(const Corners& a, const Corners& b, const SharedSide& side) {
  const std::size_t inA = std::ranges::find(a, side.to) - a.begin();
  const std::size_t inB = std::ranges::find(b, side.from) - b.begin();
  Corners joined;
  for (std::size_t i = 0; i < a.size(); ++i) joined.push_back(a[(inA + i) % a.size()]);
  for (std::size_t i = 1; i + 1 < b.size(); ++i) joined.push_back(b[(inB + i) % b.size()]);
  return joined;
}

bool IsConvex(std::span<const Vec2> points, const Corners& piece) {
  const auto at = [&](std::size_t i) { return points[piece[i % piece.size()]]; };
  for (std::size_t i = 0; i < piece.size(); ++i)
    if (!(Turn(at(i), at(i + 1), at(i + 2)) >= 0)) return false;
  return true;
}

}  // namespace

std::vector<Corners> MergeToConvex(std::span<const Vec2> points, std::vector<Corners> pieces) {
  std::vector<SharedSide> sides = SharedSides(points, pieces);
  std::ranges::stable_sort(sides,
                           [](const SharedSide& a, const SharedSide& b) { return a.length > b.length; });
  std::vector<int> joinedTo(pieces.size());
  std::iota(joinedTo.begin(), joinedTo.end(), 0);
  const auto rootOf = [&](int piece) {
    while (joinedTo[piece] != piece) piece = joinedTo[piece] = joinedTo[joinedTo[piece]];
    return piece;
  };
  for (const SharedSide& side : sides) {
    const int left = rootOf(side.left), right = rootOf(side.right);
    if (left == right || pieces[left].size() + pieces[right].size() - 2 > maxPolygonCorners) continue;
    Corners joined = Joined(pieces[left], pieces[right], side);
    if (!IsConvex(points, joined)) continue;
    pieces[left] = std::move(joined);
    pieces[right].clear();
    joinedTo[right] = left;
  }
  std::erase_if(pieces, [](const Corners& piece) { return piece.empty(); });
  return pieces;
}

std::vector<Polygon> SplitIntoConvex(std::span<const Polygon> orientedLoops) {
  std::vector<Vec2> points;
  for (const Polygon& each : orientedLoops) points.insert(points.end(), each.begin(), each.end());
  std::vector<Polygon> pieces;
  for (const Corners& corners : MergeToConvex(points, Triangulate(orientedLoops))) {
    Polygon& piece = pieces.emplace_back();
    for (const int corner : corners) piece.push_back(points[corner]);
  }
  return pieces;
}

namespace {

// Whether a whole outline lies inside another one. Tests points next to its corners, because a corner itself
// may lie on the other outline.
bool IsInside(const Polygon& outline, const Polygon& other) {
  constexpr double near = 1e-3, hair = 1e-6;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Vec2 corner = outline[i], next = outline[(i + 1) % outline.size()];
    const Vec2 inwards = (next - corner).Normalized().Perpendicular() * (Area(outline) > 0 ? 1 : -1);
    if (!Contains(other, Lerp(corner, next, near) + inwards * hair)) return false;
  }
  return true;
}

}  // namespace

std::vector<Polygon> ConvexPieces(std::vector<Polygon> outlines) {
  constexpr double closest = 1e-3, sliver = 1e-4;
  for (Polygon& outline : outlines) {
    for (std::size_t i = 0; i < outline.size() && outline.size() > 2;) {
      const Vec2 before = outline[(i + outline.size() - 1) % outline.size()];
      const Vec2 after = outline[(i + 1) % outline.size()];
      const bool isLine = std::abs(Turn(before, outline[i], after)) <= 1e-6 * Distance(before, after);
      if (isLine || Distance(before, outline[i]) <= closest)
        outline.erase(outline.begin() + i);
      else
        ++i;
    }
  }
  std::erase_if(outlines, [](const Polygon& each) { return std::abs(Area(each)) < sliver; });
  for (Polygon& each : outlines) {
    const auto depth = std::ranges::count_if(
        outlines, [&](const Polygon& other) { return &other != &each && IsInside(each, other); });
    if ((Area(each) > 0) != (depth % 2 == 0)) std::ranges::reverse(each);
  }
  return SplitIntoConvex(outlines);
}

}  // namespace quill
