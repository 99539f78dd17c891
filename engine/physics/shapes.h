// Turns the shapes of colliders into the library's fixtures, and tests whether two of those overlap.
#pragma once

#include <vector>

#include "engine/physics/collider.h"
#include "engine/physics/fixtures.h"

namespace quill {

// Whether two shapes overlap, their skins included. Much faster than the library's own test for the usual
// pairs.
bool Overlap(const b2Fixture& a, int childA, const b2Fixture& b, int childB);

// Makes the fixtures of one collider.
class ShapeMaker {
 public:
  ShapeMaker(b2Body& holder, const b2FixtureDef& settings, std::vector<b2Fixture*>& made)
      : holder(holder), settings(settings), made(made) {}

  // Convex, at most `cornersOfAPiece` corners, any winding. Slivers are left out.
  void Polygon(const Vec2* points, std::size_t count, const Affine& place);
  void Circle(Vec2 center, double radius);
  void Edge(Vec2 from, Vec2 to);
  void Chain(const SkinCollider::Chain& chain, const Affine& place);

  b2Fixture* Last() const { return made.empty() ? nullptr : made.back(); }
  std::size_t Count() const { return made.size(); }

 private:
  void Add(const b2Shape& shape);

  b2Body& holder;
  b2FixtureDef settings;
  std::vector<b2Fixture*>& made;
};

}  // namespace quill
