// The inside of engine/physics: keeps the solver's world in step with the scene's objects. Nobody else
// includes this, so that the library behind it can be exchanged.
//
// Changes are taken over lazily: Sync() runs before each step and query, and costs nothing when nothing
// changed.
#pragma once

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <vector>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/layers.h"

namespace quill {

inline b2Vec2 ToSolver(Vec2 v) { return {static_cast<float>(v.x), static_cast<float>(v.y)}; }
inline Vec2 FromSolver(b2Vec2 v) { return {v.x, v.y}; }

// What callbacks must know of a fixture at once. It travels in the library's own filter bits, which are free:
// layers and their matrix are ours.
enum FixtureFlag : std::uint16_t {
  isTrigger = 1 << 0,
  isSolidOnly = 1 << 1,    // no queries, no triggers
  isQueriesOnly = 1 << 2,  // no solid contacts
  isPosed = 1 << 3,        // pushes, but cannot be pushed
  isWalker = 1 << 4,
  ignoresSome = 1 << 5,
};
inline int LayerOf(const b2Fixture& fixture) { return fixture.GetFilterData().categoryBits; }
inline bool Has(const b2Fixture& fixture, unsigned flags) { return fixture.GetFilterData().maskBits & flags; }
inline Collider& ColliderOf(b2Fixture& fixture) {
  return *reinterpret_cast<Collider*>(fixture.GetUserData().pointer);
}
inline Body* BodyOf(b2Body& solid) { return reinterpret_cast<Body*>(solid.GetUserData().pointer); }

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

// The two ends of a joint that takes hold: A the connected body or the world, B the joint's own.
class JointPlace {
 public:
  b2Body* a;
  b2Body* b;
  b2Vec2 anchorA, anchorB;
  float restAngle;  // of B against A, in radians, for limits

  template <class Definition>
  Definition Start(bool collide) const {
    Definition definition;
    definition.bodyA = a;
    definition.bodyB = b;
    definition.collideConnected = collide;
    definition.localAnchorA = anchorA;
    definition.localAnchorB = anchorB;
    return definition;
  }
};

class Solver {
 public:
  static b2World& World();
  static void Sync();
  static void Step();
  static void Reset();

  static void Enter(Body& body);
  static void Leave(Body& body);
  static void Simulate(Body& body, bool on);
  static void Configure(Body& body);       // after a change of kind, riding, freezing
  static void MassChanged(Body& body);     // or of the colliders that shape its inertia
  static void Attach(SceneObject& below);  // its colliders may have another body now

  static void Enter(Collider& collider);
  static void Leave(Collider& collider);
  static void Rebuild(Collider& collider);
  static void Refilter(Collider& collider);
  static void NumberOnce(Collider& collider);

  // For ground that changes in part: the fixtures that exist already, or nothing while all has to be built.
  static bool IsBuilt(const Collider& collider) { return collider.holder && !collider.pending; }
  static const Affine& PlaceOf(const Collider& collider) { return collider.builtPlace; }
  static void DropFixture(Collider& collider, b2Fixture* fixture);
  static ShapeMaker MoreShapes(Collider& collider);

  static void Enter(Joint& joint);
  static void Leave(Joint& joint);
  static void Rebuild(Joint& joint);
  static void Lost(Joint& joint);  // the library ended it with one of its bodies

  static const std::vector<b2Fixture*>& Fixtures(const Collider& collider) { return collider.fixtures; }
  static int Number(const Collider& collider) { return collider.number; }
  static Body* AttachedTo(const Collider& collider) { return collider.body; }
  static unsigned& Mark(Collider& collider) { return collider.mark; }
  static int& Area(Collider& collider) { return collider.area; }
  static bool Ignore(const Collider& a, const Collider& b);
  static Vec2 CarriedVelocity(const Body& body);
  static Body* FollowedBody(int follower);
  static void NoteSpeed(const Body& body);
  static void NoteForce();

  using Part = Body::Part;

 private:
  static Part PartFor(const Body& body);
  static Body* CarrierOf(const Body& body);
  static void MakeSolid(Body& body);
  static void DropSolid(Body& body);
  static void WakeNeighbours(b2Body& solid, const b2Fixture* gone = nullptr);
  static void ApplyMass(Body& body);
  static void ApplyRail(Body& body, Part part);
  static void Follow(Body& body);
  static void Follow(Collider& collider);
  static Affine PlaceNow(const Collider& collider);
  static void Build(Collider& collider);
  static void Unbuild(Collider& collider);
  static b2Filter FilterFor(const Collider& collider);
  static b2FixtureDef SettingsFor(Collider& collider);
  static void ReleaseJoints(b2Body& solid);
  static void TryHold(Joint& joint);
  static void WakePosed();
  static void Carry();
  static void BringBack();
  static void PutToSleep();
};

}  // namespace quill
