// Keeps the physics library's world in sync with the objects of the scene. solver.cpp runs the physics step.
// Bodies, colliders, joints, mass and sleep have a solver_*.cpp file each.
//
// Changes are applied lazily: `ApplyPendingChanges()` runs before each step and query, and costs nothing if
// nothing changed.
#pragma once

#include <vector>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/fixtures.h"
#include "engine/physics/joint.h"
#include "engine/physics/shapes.h"

namespace quill {

struct SolverState;

// The two ends of a joint that is being created. `a` is the connected body or the world. `b` is the body that
// the joint belongs to.
class JointSetup {
 public:
  b2Body* a;
  b2Body* b;
  b2Vec2 anchorA, anchorB;
  float restAngle;  // of `b` relative to `a`, in radians; limits are relative to it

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
  static void ApplyPendingChanges();
  static void Step();
  static void Reset();
  static bool IsEmpty();  // true if the solver has no bodies or colliders

  static void Enter(Body& body);
  static void Leave(Body& body);
  static void Simulate(Body& body, bool on);
  static void Configure(Body& body);  // call after a change of type, parent or frozen axes
  static void Sleep(Body& body);
  // Call this also when the colliders change, because they determine the inertia.
  static void MarkMassOutdated(Body& body);
  static void Attach(SceneObject& below);  // reassigns the colliders on and below an object to their bodies

  static void Enter(Collider& collider);
  static void Leave(Collider& collider);
  static void Rebuild(Collider& collider);
  static void UpdateFilter(Collider& collider);
  static void AssignCreationNumber(Collider& collider);

  // For ground that is changed piece by piece. `IsBuilt` is false until the whole collider has been built.
  static bool IsBuilt(const Collider& collider) { return collider.holder && !collider.isBuildPending; }
  static const Affine& TransformWhenBuilt(const Collider& collider) { return collider.transformWhenBuilt; }
  static void DropFixture(Collider& collider, b2Fixture* fixture);
  static ShapeMaker ShapeMakerFor(Collider& collider);

  static void Enter(Joint& joint);
  static void Leave(Joint& joint);
  static void Rebuild(Joint& joint);
  static void Lost(Joint& joint);  // call when the library destroyed the joint together with a body

  static const std::vector<b2Fixture*>& Fixtures(const Collider& collider) { return collider.fixtures; }
  static int Number(const Collider& collider) { return collider.number; }
  static Body* BodyOfCollider(const Collider& collider) { return collider.body; }
  static unsigned& Mark(Collider& collider) { return collider.mark; }
  static int& TriggerIndex(Collider& collider) { return collider.triggerIndex; }
  static Vec2 EffectiveVelocity(const Body& body);  // for a limb or platform, the velocity of its carrier
  static Body* TrackedBody(int trackingId);
  static void IncludeInHighestSpeed(const Body& body);
  static void MarkForceApplied();

  using SolverRole = Body::SolverRole;

 private:
  static SolverRole RoleFor(const Body& body);
  static Body* ParentBodyOf(const Body& body);
  static void CreateSolverBody(Body& body);
  static void DestroySolverBody(Body& body);
  static void WakeTouchingBodies(b2Body& solid);
  static void WakeNewNeighbors(b2Body& solid, const b2Fixture* touched = nullptr);
  static void ApplyMass(Body& body);
  static void LockAxes(Body& body, SolverRole part);
  static void Follow(Body& body);
  static void Follow(Collider& collider);
  static Affine CurrentTransform(const Collider& collider);
  static void Build(Collider& collider);
  static void RemoveFixtures(Collider& collider);
  static b2Filter FilterFor(const Collider& collider);
  static b2FixtureDef SettingsFor(Collider& collider);
  static void RebuildJoints(b2Body& solid);
  static void TryCreate(Joint& joint);
  static const Body& MovingAncestorOf(const Body& rider);
  static void WakeMovedLimbs();
  static void UpdatePlatformVelocities();
  static void Carry();
  static void RestoreDynamicBodies();
  static void ResetInvalidBodies();
  static void PutRestingBodiesToSleep();
  static void FollowMovedObjects();

  static SolverState state;
};

}  // namespace quill
