#include "engine/terrain/fragments.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/data/random.h"

namespace quill {

namespace {

constexpr double welding = 0.05;       // corners closer than this are merged
constexpr double longestSide = 1.8;    // longer sides of the outline get extra corners
constexpr double closestInner = 0.25;  // minimum distance between random points

// Random points with some distance between them, because long thin pieces look like scratches.
std::vector<Vec2> RandomInside(const Polygon& outline, int count) {
  const Rect box = BoxOf(outline);
  const double spacing = std::max(closestInner, 0.75 * std::sqrt(Area(outline) / std::max(1, count)));
  const double fromOutline = std::min(spacing, std::min(box.Size().x, box.Size().y)) * 0.35;
  std::vector<Vec2> points;
  for (int tries = 0; tries < 30 * count && static_cast<int>(points.size()) < count; ++tries) {
    const Vec2 point{Random::Range(box.min.x, box.max.x), Random::Range(box.min.y, box.max.y)};
    if (!Contains(outline, point) || DistanceToOutline(outline, point) < fromOutline) continue;
    if (std::ranges::any_of(points, [&](Vec2 each) { return Distance(each, point) < spacing; })) continue;
    points.push_back(point);
  }
  return points;
}

// Splits a triangle at a point inside it, or on the side `onSide`.
void InsertPoint(Fragments& fragments, std::size_t piece, Vec2 point, int onSide = -1) {
  const int number = static_cast<int>(fragments.points.size());
  fragments.points.push_back(point);
  const Corners old = fragments.pieces[piece];
  fragments.pieces.erase(fragments.pieces.begin() + static_cast<std::ptrdiff_t>(piece));
  for (int side = 0; side < 3; ++side)
    if (side != onSide) fragments.pieces.push_back({old[side], old[(side + 1) % 3], number});
}

void SplitLongSides(Fragments& fragments) {
  const int count = static_cast<int>(fragments.points.size());
  for (int corner = 0; corner < count; ++corner) {
    const Vec2 from = fragments.points[corner], to = fragments.points[(corner + 1) % count];
    const int parts = static_cast<int>(std::lround(Distance(from, to) / longestSide));
    int last = corner;  // the corner after which the next new one is inserted
    for (int k = 1; k < parts; ++k) {
      // Uneven distances make the break look natural.
      const Vec2 point = Lerp(from, to, (k + Random::Range(-0.3, 0.3)) / parts);
      const int next = (corner + 1) % count;
      for (std::size_t piece = 0; piece < fragments.pieces.size(); ++piece) {
        const Corners& corners = fragments.pieces[piece];
        const auto at = std::ranges::find(corners, last) - corners.begin();
        if (at == 3 || corners[(at + 1) % 3] != next) continue;
        InsertPoint(fragments, piece, point, static_cast<int>(at));
        last = static_cast<int>(fragments.points.size()) - 1;
        break;
      }
    }
  }
}

bool InCircumcircle(Vec2 a, Vec2 b, Vec2 c, Vec2 p) {
  a = a - p, b = b - p, c = c - p;
  return a.LengthSquared() * Cross(b, c) - b.LengthSquared() * Cross(a, c) + c.LengthSquared() * Cross(a, b) >
         1e-9;
}

// Flips diagonals between triangles to avoid long thin ones, until the triangulation is Delaunay.
void MakeDelaunay(const std::vector<Vec2>& points, std::vector<Corners>& triangles) {
  const auto flipOne = [&] {
    for (std::size_t i = 0; i < triangles.size(); ++i)
      for (int side = 0; side < 3; ++side) {
        const int a = triangles[i][side], b = triangles[i][(side + 1) % 3], c = triangles[i][(side + 2) % 3];
        for (std::size_t k = i + 1; k < triangles.size(); ++k) {
          const auto at = std::ranges::find(triangles[k], b);
          if (at == triangles[k].end()) continue;
          const std::size_t start = at - triangles[k].begin();
          if (triangles[k][(start + 1) % 3] != a) continue;
          const int d = triangles[k][(start + 2) % 3];
          const bool convex = Cross(points[d] - points[c], points[a] - points[c]) < -1e-9 &&
                              Cross(points[d] - points[c], points[b] - points[c]) > 1e-9;
          if (!convex || !InCircumcircle(points[a], points[b], points[c], points[d])) break;
          triangles[i] = {a, d, c};
          triangles[k] = {d, b, c};
          return true;
        }
      }
    return false;
  };
  for (std::size_t i = 0; i < 20 * triangles.size() && flipOne(); ++i) {
  }
}

// The part of the polygon that is closer to `site` than to `other`.
Polygon PartNearerTo(const Polygon& polygon, Vec2 site, Vec2 other) {
  const Vec2 normal = other - site, middle = (site + other) / 2;
  const auto side = [&](Vec2 p) { return Dot(p - middle, normal); };
  Polygon kept;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
    const double sideA = side(a), sideB = side(b);
    if (sideA <= 0) kept.push_back(a);
    if ((sideA < 0 && sideB > 0) || (sideA > 0 && sideB < 0))
      kept.push_back(Lerp(a, b, sideA / (sideA - sideB)));
  }
  return kept;
}

std::vector<Polygon> VoronoiCells(const Polygon& outline, const std::vector<Vec2>& sites) {
  std::vector<Polygon> cells;
  for (std::size_t i = 0; i < sites.size(); ++i) {
    Polygon cell = outline;
    for (std::size_t k = 0; k < sites.size() && cell.size() >= 3; ++k)
      if (k != i) cell = PartNearerTo(cell, sites[i], sites[k]);
    cells.push_back(std::move(cell));
  }
  return cells;
}

int FindOrAddPoint(Vec2 point, std::vector<Vec2>& points) {
  for (std::size_t i = 0; i < points.size(); ++i)
    if (Distance(points[i], point) < welding) return static_cast<int>(i);
  points.push_back(point);
  return static_cast<int>(points.size()) - 1;
}

bool IsConvex(const std::vector<Vec2>& points, const Corners& piece) {
  for (std::size_t i = 0; i < piece.size(); ++i) {
    const Vec2 a = points[piece[i]], b = points[piece[(i + 1) % piece.size()]],
               c = points[piece[(i + 2) % piece.size()]];
    if (Cross(b - a, c - b) < -welding * welding) return false;
  }
  return true;
}

// Adds a piece. If it is concave or has too many corners for the physics library, it is split at its corners.
void AddPiece(Fragments& fragments, const Corners& piece) {
  if (piece.size() < 3) return;
  if (piece.size() <= maxPolygonCorners && IsConvex(fragments.points, piece)) {
    fragments.pieces.push_back(piece);
    return;
  }
  Polygon loop;
  for (const int corner : piece) loop.push_back(fragments.points[corner]);
  for (Corners part : MergeToConvex(loop, Triangulate({&loop, 1}))) {
    for (int& corner : part) corner = piece[corner];
    fragments.pieces.push_back(std::move(part));
  }
}

}  // namespace

Polygon Fragments::Outline(int piece) const {
  Polygon outline;
  for (const int corner : pieces[piece]) outline.push_back(points[corner]);
  return outline;
}

Fragments CutIntoTriangles(const Polygon& outline, int innerPoints) {
  Fragments fragments{outline, Triangulate({&outline, 1})};
  SplitLongSides(fragments);
  for (const Vec2 inner : RandomInside(outline, innerPoints))
    for (std::size_t piece = 0; piece < fragments.pieces.size(); ++piece)
      if (Contains(fragments.Outline(static_cast<int>(piece)), inner)) {
        InsertPoint(fragments, piece, inner);
        break;
      }
  MakeDelaunay(fragments.points, fragments.pieces);
  return fragments;
}

Fragments CutIntoCells(const Polygon& outline, int innerPoints) {
  std::vector<Vec2> sites = RandomInside(outline, std::max(2, innerPoints));
  if (sites.empty()) sites.push_back(Centroid(outline));
  std::vector<Polygon> cells = VoronoiCells(outline, sites);
  constexpr int relaxations = 2;  // each makes the cells more even in size
  for (int i = 0; i < relaxations; ++i) {
    for (std::size_t k = 0; k < sites.size(); ++k)
      if (cells[k].size() >= 3) sites[k] = Centroid(cells[k]);
    cells = VoronoiCells(outline, sites);
  }
  Fragments fragments;
  fragments.points = outline;  // the outline's own corners stay where they are
  for (const Polygon& cell : cells) {
    Corners piece;
    for (const Vec2 corner : cell) {
      const int number = FindOrAddPoint(corner, fragments.points);
      if (std::ranges::find(piece, number) == piece.end()) piece.push_back(number);
    }
    AddPiece(fragments, piece);
  }
  return fragments;
}

Fragments CutAgain(const Fragments& fragments) {
  Fragments finer{fragments.points, {}};
  for (std::size_t i = 0; i < fragments.pieces.size(); ++i) {
    const Corners& piece = fragments.pieces[i];
    const int middle = static_cast<int>(finer.points.size());
    finer.points.push_back(Centroid(fragments.Outline(static_cast<int>(i))));
    for (std::size_t k = 0; k < piece.size(); ++k)
      finer.pieces.push_back({piece[k], piece[(k + 1) % piece.size()], middle});
  }
  return finer;
}

std::vector<std::vector<int>> FindIslands(const std::vector<Corners>& pieces) {
  int corners = 0;
  for (const Corners& piece : pieces)
    for (const int corner : piece) corners = std::max(corners, corner + 1);
  std::vector<int> islandOf(pieces.size()), firstAt(corners, -1);
  std::iota(islandOf.begin(), islandOf.end(), 0);
  const auto rootOf = [&](int piece) {
    while (islandOf[piece] != piece) piece = islandOf[piece] = islandOf[islandOf[piece]];
    return piece;
  };
  for (int piece = 0; piece < static_cast<int>(pieces.size()); ++piece)
    for (const int corner : pieces[piece]) {
      if (firstAt[corner] < 0) firstAt[corner] = piece;
      const int a = rootOf(firstAt[corner]), b = rootOf(piece);
      islandOf[std::max(a, b)] = std::min(a, b);
    }
  std::vector<std::vector<int>> islands(pieces.size());
  for (int piece = 0; piece < static_cast<int>(pieces.size()); ++piece)
    islands[rootOf(piece)].push_back(piece);
  std::erase_if(islands, [](const auto& island) { return island.empty(); });
  std::ranges::stable_sort(islands, [](const auto& a, const auto& b) { return a.size() > b.size(); });
  return islands;
}

}  // namespace quill
