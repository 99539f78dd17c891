#include "engine/physics/shapes.h"

#include <algorithm>

namespace quill {

namespace {

// Debian's build of the library aborts the program when it gets slivers or coinciding corners.
constexpr float closestCorners = 0.0051f;  // the library aborts at 0.005
constexpr float smallestArea = 2e-4f;

// A point that is certainly inside the shape, or null if the shape has no inside.
const b2Vec2* Middle(const b2Shape& shape) {
  if (shape.GetType() == b2Shape::e_circle) return &static_cast<const b2CircleShape&>(shape).m_p;
  if (shape.GetType() == b2Shape::e_polygon) return &static_cast<const b2PolygonShape&>(shape).m_centroid;
  return nullptr;
}

bool ContainsCenter(const b2Fixture& holder, const b2Fixture& other) {
  const b2Vec2* middle = Middle(*other.GetShape());
  return middle && holder.TestPoint(b2Mul(other.GetBody()->GetTransform(), *middle));
}

// Copies the corners, except for coinciding ones. They are known to be convex, so no hull has to be found.
void CopyCorners(const Vec2* points, std::size_t count, const Affine& transform, b2PolygonShape& shape) {
  const auto coincide = [](b2Vec2 a, b2Vec2 b) {
    return b2DistanceSquared(a, b) < closestCorners * closestCorners;
  };
  int n = 0;
  const bool mirrored = transform.Determinant() < 0;
  for (std::size_t i = 0; i < std::min<std::size_t>(count, b2_maxPolygonVertices); ++i) {
    const b2Vec2 corner = ToSolver(transform.Point(points[mirrored ? count - 1 - i : i]));
    if (n == 0 || !coincide(shape.m_vertices[n - 1], corner)) shape.m_vertices[n++] = corner;
  }
  while (n > 1 && coincide(shape.m_vertices[n - 1], shape.m_vertices[0])) --n;
  shape.m_count = n;
}

// Sets the normals and the centroid. Returns the area, which is negative if the corners run clockwise.
float ComputeNormalsCentroidAndArea(b2PolygonShape& shape) {
  const b2Vec2 origin = shape.m_vertices[0];
  float area = 0;
  b2Vec2 center = b2Vec2_zero;
  for (int i = 0; i < shape.m_count; ++i) {
    const b2Vec2 a = shape.m_vertices[i], b = shape.m_vertices[(i + 1) % shape.m_count];
    shape.m_normals[i] = b2Cross(b - a, 1.0f);
    shape.m_normals[i].Normalize();
    const float triangle = 0.5f * b2Cross(a - origin, b - origin);
    area += triangle;
    center += triangle / 3 * ((a - origin) + (b - origin));
  }
  shape.m_centroid = 1 / area * center + origin;
  return area;
}

}  // namespace

bool Overlap(const b2Fixture& a, int childA, const b2Fixture& b, int childB) {
  if (ContainsCenter(a, b) || ContainsCenter(b, a)) return true;
  const b2Transform &placeA = a.GetBody()->GetTransform(), &placeB = b.GetBody()->GetTransform();
  if (b.GetType() == b2Shape::e_circle && a.GetType() == b2Shape::e_polygon) {
    b2Manifold manifold;
    b2CollidePolygonAndCircle(&manifold, static_cast<const b2PolygonShape*>(a.GetShape()), placeA,
                              static_cast<const b2CircleShape*>(b.GetShape()), placeB);
    return manifold.pointCount > 0;
  }
  if (a.GetType() == b2Shape::e_circle && b.GetType() == b2Shape::e_polygon)
    return Overlap(b, childB, a, childA);
  return b2TestOverlap(a.GetShape(), childA, b.GetShape(), childB, placeA, placeB);
}

void ShapeMaker::Add(const b2Shape& shape) {
  settings.shape = &shape;
  made.push_back(holder.CreateFixture(&settings));
}

void ShapeMaker::AddPolygon(const Vec2* points, std::size_t count, const Affine& transform) {
  b2PolygonShape shape;
  CopyCorners(points, count, transform, shape);
  if (shape.m_count < 3) return;
  const float area = ComputeNormalsCentroidAndArea(shape);
  if (area >= smallestArea) return Add(shape);
  if (area >= -smallestArea) return;
  Outline turned(points, points + count);
  std::ranges::reverse(turned);
  AddPolygon(turned.data(), count, transform);
}

void ShapeMaker::AddCircle(Vec2 center, double radius) {
  if (radius <= 0) return;
  b2CircleShape shape;
  shape.m_p = ToSolver(center);
  shape.m_radius = static_cast<float>(radius);
  Add(shape);
}

void ShapeMaker::AddEdge(Vec2 from, Vec2 to) {
  if (quill::Distance(from, to) < closestCorners) return;
  b2EdgeShape shape;
  shape.SetTwoSided(ToSolver(from), ToSolver(to));
  Add(shape);
}

void ShapeMaker::AddChain(const SurfaceCollider::Chain& chain, const Affine& transform) {
  static std::vector<b2Vec2> corners;
  corners.clear();
  const auto isNear = [](b2Vec2 a, b2Vec2 b) {
    return b2DistanceSquared(a, b) <= closestCorners * closestCorners;
  };
  for (const Vec2 point : chain.points) {
    const b2Vec2 corner = ToSolver(transform.Point(point));
    if (corners.empty() || !isNear(corners.back(), corner)) corners.push_back(corner);
  }
  if (corners.empty()) return;
  // Keep the exact end point, because the next tile's chain starts there.
  const b2Vec2 end = ToSolver(transform.Point(chain.points.back()));
  while (corners.size() > 1 && isNear(corners.back(), end)) corners.pop_back();
  if (!isNear(corners.back(), end)) corners.push_back(end);
  if (corners.size() < 2) return;
  b2Vec2 before = ToSolver(transform.Point(chain.before)), after = ToSolver(transform.Point(chain.after));
  if (transform.Determinant() < 0) {
    std::ranges::reverse(corners);
    std::swap(before, after);
  }
  b2ChainShape shape;
  shape.CreateChain(corners.data(), static_cast<int32>(corners.size()), before, after);
  Add(shape);
}

}  // namespace quill
