// Turns colliders into fixtures of the physics library, and tests whether two fixtures overlap.
#pragma once

#include <vector>

#include "engine/physics/collider.h"
#include "engine/physics/fixtures.h"

namespace quill {

// True if two shapes overlap, including the thin skin that the library adds to polygons. Much faster than the
// library's own test for common pairs.
bool Overlap(const b2Fixture& a, int childA, const b2Fixture& b, int childB);

// Creates the fixtures of one collider.
class ShapeMaker {
 public:
  ShapeMaker(b2Body& holder, const b2FixtureDef& settings, std::vector<b2Fixture*>& made)
      : holder(holder), settings(settings), made(made) {}

  // A convex polygon with at most `maxPolygonCorners` corners, in either winding order. Slivers are skipped.
  void AddPolygon(const Vec2* points, std::size_t count, const Affine& transform);
  void AddCircle(Vec2 center, double radius);
  void AddEdge(Vec2 from, Vec2 to);
  void AddChain(const SurfaceCollider::Chain& chain, const Affine& transform);

  b2Fixture* Last() const { return made.empty() ? nullptr : made.back(); }
  std::size_t Count() const { return made.size(); }

 private:
  void Add(const b2Shape& shape);

  b2Body& holder;
  b2FixtureDef settings;
  std::vector<b2Fixture*>& made;
};

}  // namespace quill
