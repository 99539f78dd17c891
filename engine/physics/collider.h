// A collider gives a body its shape. It belongs to the nearest body on its own object or a parent. Without a
// body it is a static part of the world. It follows the position, scale and layer of its object.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/fields.h"

class b2Body;
class b2Fixture;
class b2Shape;

namespace quill {

class Body;
class ShapeMaker;

using Outline = std::vector<Vec2>;

class Collider : public Component {
 public:
  static void Describe(Type<Collider>& type);

  // The body this collider belongs to, or null if it is a static part of the world.
  Body* AttachedBody() const;

  // A trigger reports overlaps but doesn't push anything.
  bool IsTrigger() const { return trigger; }
  void SetTrigger(bool on);
  Vec2 Offset() const { return offset; }
  void SetOffset(Vec2 offset);
  double Friction() const { return friction; }
  void SetFriction(double friction);
  double Bounce() const { return bounce; }
  void SetBounce(double bounce);

  // When several colliders represent one thing, such as ground, some can be reserved for contacts with bodies
  // and others for queries and triggers.
  enum class Purpose : unsigned char { Everything, SolidOnly, QueriesOnly };
  void SetPurpose(Purpose newPurpose);

  // Makes two colliders ignore each other, or undoes that. This also works while they are inactive, and
  // survives changes of their shape.
  void Ignore(Collider& other, bool ignored = true);
  bool Ignores(const Collider& other) const;

  // Current values in world space. For a disabled collider, `Bounds()` is an empty box at its object's
  // position, `Contains()` is false and `ClosestPoint()` is the object's position.
  Rect Bounds() const;
  bool Contains(Vec2 worldPoint) const;
  Vec2 ClosestPoint(Vec2 worldPoint) const;  // the point itself if it is inside

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;
  void OnLayerChanged() override;

 protected:
  friend class Solver;

  // Adds the collider's convex shapes. `transform` transforms from the object's frame to the body's.
  virtual void Build(const Affine& transform, ShapeMaker& shapes) const = 0;
  void RebuildShape();

  Purpose purpose = Purpose::Everything;

 private:
  bool trigger = false;
  Vec2 offset;
  double friction = 0.4;
  double bounce = 0;

  b2Body* holder = nullptr;  // the solver's body that has the fixtures; static if `body` is null
  Body* body = nullptr;
  std::vector<b2Fixture*> fixtures;
  Affine transformWhenBuilt;
  std::vector<Ref<Collider>> ignored;
  int number = 0;         // numbered in order of creation
  unsigned mark = 0;      // id of the last overlap search that found this collider
  int triggerIndex = -1;  // index in the list of triggers, or -1
  bool isBuildPending = false;
};

class BoxCollider final : public Collider {
 public:
  static void Describe(Type<BoxCollider>& type);
  Vec2 Size() const { return size; }
  void SetSize(Vec2 size);

 private:
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  Vec2 size{1, 1};
};

class CircleCollider final : public Collider {
 public:
  static void Describe(Type<CircleCollider>& type);
  double Radius() const { return radius; }
  void SetRadius(double radius);
  double WorldRadius() const;

 private:
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  double radius = 0.5;
};

// A capsule: upright, or lying on its side if it is wider than high.
class CapsuleCollider final : public Collider {
 public:
  static void Describe(Type<CapsuleCollider>& type);
  Vec2 Size() const { return size; }
  void SetSize(Vec2 size);

 private:
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  Vec2 size{1, 2};
};

// Filled outlines, which may be concave and overlap. An outline that lies wholly inside another one is a
// hole. This counts as one collider, however many convex pieces it takes.
class PolygonCollider final : public Collider {
 public:
  static void Describe(Type<PolygonCollider>& type);
  const std::vector<Outline>& Outlines() const { return outlines; }
  void SetOutlines(std::vector<Outline> outlines);
  const Outline& Points() const;  // the first outline
  void SetPoints(Outline points);

 private:
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  std::vector<Outline> outlines;
  mutable std::vector<Outline> pieces;  // convex, computed on first use
};

// An open line, solid on both sides.
class EdgeCollider final : public Collider {
 public:
  static void Describe(Type<EdgeCollider>& type);
  const Outline& Points() const { return points; }
  void SetPoints(Outline points);

 private:
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  Outline points;
};

// Ground colliders consist of numbered tiles that can be replaced one by one.
template <class Piece>
struct GroundTile {
  std::vector<Piece> pieces;
  std::vector<b2Fixture*> fixtures;  // one per piece; null if the piece was too small
};

// The filled inside of the ground, made of counter-clockwise convex pieces with at most 8 corners and no
// slivers. When a tile is replaced, pieces that stay the same keep their contacts.
class CoreCollider final : public Collider {
 public:
  static void Describe(Type<CoreCollider>& type);
  void SetTile(int tile, std::vector<Outline> pieces);

 private:
  friend class Solver;
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  mutable std::vector<GroundTile<Outline>> tiles;
};

// The smooth surface of the ground, on which bodies stand and roll. Only bodies collide with it. Triggers and
// queries ignore it, except for `Physics::Overlapping`.
class SurfaceCollider final : public Collider {
 public:
  // The ground lies to the left of the line.
  struct Chain {
    Outline points;
    Vec2 before, after;  // adjacent corners in the neighboring tiles, so that bodies don't trip at the seam
    bool operator==(const Chain&) const = default;
  };

  SurfaceCollider();
  static void Describe(Type<SurfaceCollider>& type);
  void SetTile(int tile, std::vector<Chain> chains);

 private:
  friend class Solver;
  void Build(const Affine& transform, ShapeMaker& shapes) const override;
  mutable std::vector<GroundTile<Chain>> tiles;
};

}  // namespace quill
