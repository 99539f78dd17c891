#include "engine/physics/convex.h"

#include <algorithm>
#include <cstdint>
#include <limits>

namespace quill {

namespace {

constexpr double closest = 1e-3;       // nearer corners are one
constexpr double smallestArea = 1e-4;  // below that a piece is a sliver

using Piece = std::vector<std::uint16_t>;  // indices into the outline

double Turn(Vec2 a, Vec2 b, Vec2 c) { return Cross(b - a, c - b); }

Outline Cleaned(const Outline& outline) {
  Outline points;
  for (const Vec2 point : outline)
    if (points.empty() || Distance(points.back(), point) > closest) points.push_back(point);
  while (points.size() > 1 && Distance(points.back(), points.front()) <= closest) points.pop_back();
  // Corners on a straight line only cost time.
  for (std::size_t i = 0; i < points.size() && points.size() > 3;) {
    const std::size_t n = points.size();
    const Vec2 before = points[(i + n - 1) % n], after = points[(i + 1) % n];
    const bool straight = std::abs(Turn(before, points[i], after)) <= 1e-6 * Distance(before, after);
    if (straight)
      points.erase(points.begin() + static_cast<std::ptrdiff_t>(i));
    else
      ++i;
  }
  if (SignedArea(points) < 0) std::reverse(points.begin(), points.end());
  return points;
}

bool IsConvex(const Outline& points, const Piece& piece) {
  const std::size_t n = piece.size();
  for (std::size_t i = 0; i < n; ++i)
    if (Turn(points[piece[i]], points[piece[(i + 1) % n]], points[piece[(i + 2) % n]]) < 0) return false;
  return true;
}

bool InTriangle(Vec2 p, Vec2 a, Vec2 b, Vec2 c) {
  return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
}

std::vector<Piece> Triangles(const Outline& points) {
  std::vector<Piece> triangles;
  Piece rest(points.size());
  for (std::size_t i = 0; i < rest.size(); ++i) rest[i] = static_cast<std::uint16_t>(i);
  const auto isEar = [&](std::size_t i) {
    const std::size_t n = rest.size();
    const std::uint16_t a = rest[(i + n - 1) % n], b = rest[i], c = rest[(i + 1) % n];
    if (Turn(points[a], points[b], points[c]) <= 0) return false;
    return std::none_of(rest.begin(), rest.end(), [&](std::uint16_t each) {
      return each != a && each != b && each != c && points[each] != points[a] && points[each] != points[b] &&
             points[each] != points[c] && InTriangle(points[each], points[a], points[b], points[c]);
    });
  };
  std::size_t at = 0;
  while (rest.size() > 3) {
    const std::size_t n = rest.size();
    std::size_t tried = 0;
    while (tried < n && !isEar((at + tried) % n)) ++tried;
    // An outline that crosses itself may have no ear left: cut anywhere and go on.
    const std::size_t ear = (at + (tried < n ? tried : 0)) % n;
    triangles.push_back({rest[(ear + n - 1) % n], rest[ear], rest[(ear + 1) % n]});
    rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(ear));
    at = ear % rest.size();
  }
  triangles.push_back(rest);
  return triangles;
}

struct Diagonal {
  std::uint16_t from, to;  // as the first piece sees it; the second runs the other way
  double length;
};

std::ptrdiff_t EdgeIn(const Piece& piece, std::uint16_t from, std::uint16_t to) {
  for (std::size_t i = 0; i < piece.size(); ++i)
    if (piece[i] == from && piece[(i + 1) % piece.size()] == to) return static_cast<std::ptrdiff_t>(i);
  return -1;
}

// Takes the longest diagonals out first, as long as the pieces stay convex and small.
void Merge(const Outline& points, std::vector<Piece>& pieces) {
  std::vector<Diagonal> diagonals;
  const auto n = static_cast<std::uint16_t>(points.size());
  for (const Piece& piece : pieces)
    for (std::size_t i = 0; i < piece.size(); ++i) {
      const std::uint16_t from = piece[i], to = piece[(i + 1) % piece.size()];
      if (from < to && to - from != 1 && !(from == 0 && to == n - 1))
        diagonals.push_back({from, to, Distance(points[from], points[to])});
    }
  std::stable_sort(diagonals.begin(), diagonals.end(),
                   [](const Diagonal& a, const Diagonal& b) { return a.length > b.length; });
  for (const Diagonal& each : diagonals) {
    std::ptrdiff_t start = -1, otherStart = -1;
    Piece *piece = nullptr, *other = nullptr;
    for (Piece& candidate : pieces) {
      if (!piece && (start = EdgeIn(candidate, each.from, each.to)) >= 0) piece = &candidate;
      if (!other && (otherStart = EdgeIn(candidate, each.to, each.from)) >= 0) other = &candidate;
      if (piece && other) break;
    }
    if (!piece || !other || piece == other) continue;
    if (piece->size() + other->size() - 2 > mostCorners) continue;
    start = EdgeIn(*piece, each.from, each.to);
    otherStart = EdgeIn(*other, each.to, each.from);
    Piece merged;
    for (std::size_t i = 1; i <= piece->size(); ++i)
      merged.push_back((*piece)[(static_cast<std::size_t>(start) + i) % piece->size()]);
    for (std::size_t i = 2; i < other->size(); ++i)
      merged.push_back((*other)[(static_cast<std::size_t>(otherStart) + i) % other->size()]);
    if (!IsConvex(points, merged)) continue;
    *piece = std::move(merged);
    pieces.erase(pieces.begin() + (other - pieces.data()));
  }
}

}  // namespace

double SignedArea(const Outline& outline) {
  double twice = 0;
  for (std::size_t i = 0; i < outline.size(); ++i)
    twice += Cross(outline[i], outline[(i + 1) % outline.size()]);
  return twice / 2;
}

std::vector<Outline> ConvexPieces(const Outline& outline) {
  const Outline points = Cleaned(outline);
  if (points.size() < 3 || points.size() > std::numeric_limits<std::uint16_t>::max()) return {};
  Piece whole(points.size());
  for (std::size_t i = 0; i < whole.size(); ++i) whole[i] = static_cast<std::uint16_t>(i);

  std::vector<Piece> pieces;
  if (points.size() <= mostCorners && IsConvex(points, whole)) {
    pieces.push_back(whole);
  } else {
    pieces = Triangles(points);
    Merge(points, pieces);
  }
  std::vector<Outline> result;
  for (const Piece& piece : pieces) {
    Outline made;
    for (const std::uint16_t index : piece) made.push_back(points[index]);
    if (SignedArea(made) >= smallestArea) result.push_back(std::move(made));
  }
  return result;
}

}  // namespace quill
