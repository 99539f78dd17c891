// Bodies in the solver's world: their role, the body that carries them, and moves made by the game.
#include <algorithm>

#include "engine/physics/solver_state.h"

namespace quill {

namespace {

// The solver counts full turns, objects don't. Returns `degrees` in radians, plus the full turns that bring
// the angle nearest to `last`.
float AngleNearestTo(float last, double degrees) {
  const double lastDegrees = last / degreesToRadians;
  return static_cast<float>((lastDegrees + SignedAngle(degrees - lastDegrees)) * degreesToRadians);
}

}  // namespace

Solver::SolverRole Solver::RoleFor(const Body& body) {
  if (body.kind == BodyType::Static) return SolverRole::Static;
  if (body.kind == BodyType::Dynamic && !body.Frozen()) return SolverRole::Dynamic;
  if (!body.carrier) return SolverRole::Kinematic;
  return body.carries ? SolverRole::Platform : SolverRole::Posed;
}

Body* Solver::TrackedBody(int trackingId) {
  return trackingId < 0 ? nullptr : state.trackedObjects[trackingId].body;
}

void Solver::Enter(Body& body) {
  const int index = state.FindOrCreateTrackingId(body.Object());
  state.trackedObjects[index].body = &body;
  if (body.simulated) CreateSolverBody(body);
  Attach(body.Object());
}

void Solver::Simulate(Body& body, bool on) {
  if (on)
    CreateSolverBody(body);
  else
    DestroySolverBody(body);
  Attach(body.Object());
}

void Solver::Leave(Body& body) {
  DestroySolverBody(body);
  const int index = body.Object().TrackingId();
  if (index >= 0 && state.trackedObjects[index].body == &body) {
    state.trackedObjects[index].body = nullptr;
    state.ReleaseTrackingId(body.Object());
  }
}

void Solver::Attach(SceneObject& below) {
  const auto visit = [](auto&& self, SceneObject& object) -> void {
    if (object.TrackingId() >= 0)
      for (Collider* each : state.trackedObjects[object.TrackingId()].colliders) Rebuild(*each);
    for (SceneObject* child : object.Children()) {
      Body* rider = TrackedBody(child->TrackingId());
      if (!rider)
        self(self, *child);
      else if (rider->solid && rider->carrier != ParentBodyOf(*rider))
        Configure(*rider);
    }
  };
  visit(visit, below);
}

void Solver::CreateSolverBody(Body& body) {
  const Pose pose{body.Object().Position(), body.Object().Angle()};
  b2BodyDef definition;
  definition.position = ToSolver(pose.position);
  definition.angle = static_cast<float>(SignedAngle(pose.angle) * degreesToRadians);
  definition.userData.pointer = reinterpret_cast<std::uintptr_t>(&body);
  definition.type = b2_kinematicBody;
  body.solid = World().CreateBody(&definition);
  body.previousPose = body.currentPose = pose;
  body.syncedMoveCount = body.Object().MoveCount();
  body.radians = definition.angle;
  body.restTime = 0;
  body.simulatedIndex = static_cast<int>(state.simulatedBodies.size());
  state.simulatedBodies.push_back(&body);
  Configure(body);
  body.neverAwake = !body.startAwake;
  if (body.neverAwake) body.solid->SetAwake(false);
  if (body.solverRole == SolverRole::Dynamic || body.solverRole == SolverRole::Kinematic) {
    if (body.velocity != Vec2{}) body.solid->SetLinearVelocity(ToSolver(body.velocity));
    if (body.angularVelocity != 0)
      body.solid->SetAngularVelocity(static_cast<float>(body.angularVelocity * degreesToRadians));
  }
  IncludeInHighestSpeed(body);
  state.mustRetryIdleJoints = true;
}

void Solver::WakeTouchingBodies(b2Body& solid) {
  for (b2ContactEdge* edge = solid.GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}

// Wakes neighbors that have slept since they were created. Their contacts were never evaluated, so the
// library doesn't wake them when their support moves or disappears. `touched` limits this to one fixture.
void Solver::WakeNewNeighbors(b2Body& solid, const b2Fixture* touched) {
  for (b2ContactEdge* edge = solid.GetContactList(); edge; edge = edge->next) {
    const b2Contact& contact = *edge->contact;
    const Body* neighbor = BodyOf(*edge->other);
    if (neighbor && neighbor->neverAwake &&
        (!touched || contact.GetFixtureA() == touched || contact.GetFixtureB() == touched))
      edge->other->SetAwake(true);
  }
}

void Solver::DestroySolverBody(Body& body) {
  if (!body.solid) return;
  WakeNewNeighbors(*body.solid);
  body.velocity = body.Velocity();
  body.angularVelocity = body.AngularVelocity();
  for (Collider* each : std::exchange(body.colliders, {})) {
    each->fixtures.clear();  // destroyed together with the Box2D body
    each->holder = nullptr;
    each->body = nullptr;
    Rebuild(*each);
  }
  body.rail = nullptr;
  World().DestroyBody(std::exchange(body.solid, nullptr));
  state.simulatedBodies[body.simulatedIndex] = state.simulatedBodies.back();
  state.simulatedBodies[body.simulatedIndex]->simulatedIndex = body.simulatedIndex;
  state.simulatedBodies.pop_back();
  body.simulatedIndex = -1;
  std::erase(state.movedLimbs, &body);
  std::erase(state.platforms, &body);
  if (std::exchange(body.isMassOutdated, false)) std::erase(state.massChanged, &body);
}

Body* Solver::ParentBodyOf(const Body& body) {
  for (const SceneObject* above = body.Object().Parent(); above; above = above->Parent())
    if (Body* found = TrackedBody(above->TrackingId()); found && found->solid) return found;
  return nullptr;
}

// Recreates a body's joints. Needed when its `SolverRole` changes, because the role decides whether joints
// take effect.
void Solver::RebuildJoints(b2Body& solid) {
  for (b2JointEdge* edge = solid.GetJointList(); edge;) {
    auto* joint = reinterpret_cast<Joint*>(edge->joint->GetUserData().pointer);
    edge = edge->next;
    if (joint) Rebuild(*joint);
  }
}

void Solver::Configure(Body& body) {
  if (!body.solid) return;
  body.carrier = ParentBodyOf(body);
  const SolverRole part = RoleFor(body);
  std::erase(state.platforms, &body);
  if (part == SolverRole::Platform) state.platforms.push_back(&body);
  b2Body& solid = *body.solid;
  if (std::exchange(body.solverRole, part) != part) {
    RebuildJoints(solid);
    solid.SetAwake(true);  // a limb that becomes dynamic has to fall
  }
  // Posed limbs are dynamic bodies that nothing can move. This way the library finds their contacts with
  // ground and structures, and they keep these contacts when they come loose.
  const b2BodyType type = part == SolverRole::Static                                      ? b2_staticBody
                          : part == SolverRole::Kinematic || part == SolverRole::Platform ? b2_kinematicBody
                                                                                          : b2_dynamicBody;
  if (solid.GetType() != type) {
    solid.SetType(type);
    state.RequestContactSearch();
  }
  if (part == SolverRole::Posed || body.Frozen()) {
    solid.SetLinearVelocity(b2Vec2_zero);
    solid.SetAngularVelocity(0);
  }
  const bool loose = part == SolverRole::Dynamic;
  solid.SetFixedRotation(part == SolverRole::Posed || (loose && body.freezeRotation));
  solid.SetGravityScale(loose ? static_cast<float>(body.gravityScale) : 0);
  solid.SetLinearDamping(loose ? static_cast<float>(body.drag) : 0);
  solid.SetAngularDamping(loose ? static_cast<float>(body.angularDrag) : 0);
  solid.SetBullet(loose && body.continuous);
  LockAxes(body, part);
  ApplyMass(body);
  for (Collider* each : body.colliders) UpdateFilter(*each);
  state.mustRetryIdleJoints = true;
}

// The library can only lock rotation, so a joint to the world locks x or y.
void Solver::LockAxes(Body& body, SolverRole part) {
  if (body.rail) World().DestroyJoint(std::exchange(body.rail, nullptr));
  if (part != SolverRole::Dynamic || (!body.freezeX && !body.freezeY)) return;
  const b2Vec2 place = body.solid->GetPosition();
  if (body.freezeX && body.freezeY) {
    b2RevoluteJointDef pin;
    pin.Initialize(state.ground, body.solid, place);
    pin.collideConnected = true;
    body.rail = World().CreateJoint(&pin);
  } else {
    b2WheelJointDef rail;  // the only joint that both slides and turns freely
    rail.Initialize(state.ground, body.solid, place, body.freezeX ? b2Vec2(0, 1) : b2Vec2(1, 0));
    rail.collideConnected = true;
    body.rail = World().CreateJoint(&rail);
  }
}

// Moves a body to where the game, an animator or its carrier has moved its object.
void Solver::Follow(Body& body) {
  if (body.Object().MoveCount() == body.syncedMoveCount) return;
  body.syncedMoveCount = body.Object().MoveCount();
  const Pose pose{body.Object().Position(), body.Object().Angle()};
  b2Body& solid = *body.solid;
  const b2Vec2 position = ToSolver(pose.position);
  const float radians = AngleNearestTo(solid.GetAngle(), pose.angle);
  if (position == solid.GetPosition() && std::abs(radians - solid.GetAngle()) < 1e-6f) return;
  body.previousPose = body.currentPose = pose;
  body.radians = radians;
  solid.SetTransform(position, radians);
  const SolverRole part = body.solverRole;
  if (part == SolverRole::Posed) {
    state.movedLimbs.push_back(&body);
    return;
  }
  if (part == SolverRole::Dynamic) {
    solid.SetAwake(true);
    body.restTime = 0;
    if (body.rail) LockAxes(body, part);
  }
  WakeTouchingBodies(solid);
}

const Body& Solver::MovingAncestorOf(const Body& rider) {
  const Body* moving = &rider;
  while (moving->carrier &&
         (moving->solverRole == SolverRole::Posed || moving->solverRole == SolverRole::Platform))
    moving = moving->carrier.Get();
  return *moving;
}

Vec2 Solver::EffectiveVelocity(const Body& body) { return MovingAncestorOf(body).Velocity(); }

void Solver::IncludeInHighestSpeed(const Body& body) {
  state.fastest = std::max(state.fastest, body.Speed());
}
void Solver::MarkForceApplied() { state.hasForcesToClear = true; }

}  // namespace quill
