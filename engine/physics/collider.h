// A collider gives a body its shape. It belongs to the nearest body on its object or above; without one it
// stands still in the world. It follows its object's place, scale and layer.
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

  // The body that this belongs to; nothing for a collider of the still world.
  Body* AttachedBody() const;

  // A trigger reports overlaps and pushes nothing.
  bool IsTrigger() const { return trigger; }
  void SetTrigger(bool on);
  Vec2 Offset() const { return offset; }
  void SetOffset(Vec2 offset);
  double Friction() const { return friction; }
  void SetFriction(double friction);
  double Bounce() const { return bounce; }
  void SetBounce(double bounce);

  // Where several colliders stand for one thing, some meet bodies and others answer queries and triggers.
  enum class Role : unsigned char { Everything, SolidOnly, QueriesOnly };
  void SetRole(Role newRole);

  // The pair never touches again; holds for inactive colliders and survives changes of shape.
  void Ignore(Collider& other, bool ignored = true);
  bool Ignores(const Collider& other) const;

  // In the world, right now. A collider that is switched off has none of these: an empty box at its object,
  // no point inside, and the object's position as the closest point.
  Rect Bounds() const;
  bool Contains(Vec2 worldPoint) const;
  Vec2 ClosestPoint(Vec2 worldPoint) const;  // the point itself when inside

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;
  void OnLayerChanged() override;

 protected:
  friend class Solver;

  // Builds convex shapes from local points; `place` leads from the object to the body's frame.
  virtual void Build(const Affine& place, ShapeMaker& shapes) const = 0;
  void ShapeChanged();

  Role role = Role::Everything;

 private:
  bool trigger = false;
  Vec2 offset;
  double friction = 0.4;
  double bounce = 0;

  b2Body* holder = nullptr;  // the body's solid, or one of its own
  Body* body = nullptr;
  std::vector<b2Fixture*> fixtures;
  Affine builtPlace;
  std::vector<Ref<Collider>> ignored;
  int number = 0;     // in order of creation
  unsigned mark = 0;  // the overlap search that met this last
  int area = -1;      // place in the list of triggers
  bool pending = false;
};

class BoxCollider final : public Collider {
 public:
  static void Describe(Type<BoxCollider>& type);
  Vec2 Size() const { return size; }
  void SetSize(Vec2 size);

 private:
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  Vec2 size{1, 1};
};

class CircleCollider final : public Collider {
 public:
  static void Describe(Type<CircleCollider>& type);
  double Radius() const { return radius; }
  void SetRadius(double radius);
  double WorldRadius() const;

 private:
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  double radius = 0.5;
};

// An upright pill, or a lying one when it is wider than high.
class CapsuleCollider final : public Collider {
 public:
  static void Describe(Type<CapsuleCollider>& type);
  Vec2 Size() const { return size; }
  void SetSize(Vec2 size);

 private:
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  Vec2 size{1, 2};
};

// Filled outlines, concave ones too; one inside another is a hole. Still one collider, however many convex
// pieces that takes.
class PolygonCollider final : public Collider {
 public:
  static void Describe(Type<PolygonCollider>& type);
  const std::vector<Outline>& Outlines() const { return outlines; }
  void SetOutlines(std::vector<Outline> outlines);
  const Outline& Points() const;  // the first outline
  void SetPoints(Outline points);

 private:
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  std::vector<Outline> outlines;
  mutable std::vector<Outline> pieces;  // convex, made when first needed
};

// A line without inside, solid from both sides.
class EdgeCollider final : public Collider {
 public:
  static void Describe(Type<EdgeCollider>& type);
  const Outline& Points() const { return points; }
  void SetPoints(Outline points);

 private:
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  Outline points;
};

// Ground comes in numbered tiles, of which single ones are replaced.
template <class Piece>
struct GroundTile {
  std::vector<Piece> pieces;
  std::vector<b2Fixture*> fixtures;  // by piece; nothing for a sliver
};

// The ground's filled inside: convex pieces of at most 8 corners each, counter-clockwise, without slivers.
// Pieces that stay the same keep their contacts.
class CoreCollider final : public Collider {
 public:
  static void Describe(Type<CoreCollider>& type);
  void SetTile(int tile, std::vector<Outline> pieces);

 private:
  friend class Solver;
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  mutable std::vector<GroundTile<Outline>> tiles;
};

// The ground's smooth surface, which bodies stand and roll on. It meets bodies only, no query, no trigger.
class SkinCollider final : public Collider {
 public:
  // The ground lies on the left of the way from point to point.
  struct Chain {
    Outline points;
    Vec2 before, after;  // the corners that follow in the neighbouring tiles, so that nothing trips there
    bool operator==(const Chain&) const = default;
  };

  SkinCollider();
  static void Describe(Type<SkinCollider>& type);
  void SetTile(int tile, std::vector<Chain> chains);

 private:
  friend class Solver;
  void Build(const Affine& place, ShapeMaker& shapes) const override;
  mutable std::vector<GroundTile<Chain>> tiles;
};

}  // namespace quill
