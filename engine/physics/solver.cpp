#include "engine/data/log.h"
#include "engine/physics/contact_filter.h"
#include "engine/physics/contacts.h"
#include "engine/physics/physics.h"
#include "engine/physics/solver_state.h"
#include "engine/physics/triggers.h"
#include "engine/time/clock.h"

namespace quill {

namespace {

constexpr int velocityIterations = 10, positionIterations = 4;  // with fewer, stacked blocks slide slowly
constexpr double continuousFrom = 0.16;                         // units per step; slower bodies can't tunnel
constexpr float restSpeed = 0.06f, restTurn = 0.06f;            // units and radians per second
constexpr int stepsBetweenSleepChecks = 5;
constexpr float worldsEnd = 1e5f;
constexpr float step = static_cast<float>(Time::physicsStep);

}  // namespace

SolverState Solver::state;

int SolverState::FindOrCreateTrackingId(SceneObject& object) {
  if (object.TrackingId() >= 0) return object.TrackingId();
  int index;
  if (freeTrackingIds.empty()) {
    index = static_cast<int>(trackedObjects.size());
    trackedObjects.emplace_back();
  } else {
    index = freeTrackingIds.back();
    freeTrackingIds.pop_back();
  }
  trackedObjects[index].object = &object;
  object.SetTrackingId(index);
  return index;
}

void SolverState::ReleaseTrackingId(SceneObject& object) {
  const int index = object.TrackingId();
  if (index < 0 || trackedObjects[index].body || !trackedObjects[index].colliders.empty()) return;
  trackedObjects[index].object = nullptr;
  freeTrackingIds.push_back(index);
  object.SetTrackingId(-1);
}

// Notifies joints that the library destroyed together with one of their bodies.
class SolverListener : public b2DestructionListener {
  void SayGoodbye(b2Joint* joint) override {
    if (auto* owner = reinterpret_cast<Joint*>(joint->GetUserData().pointer)) Solver::Lost(*owner);
  }
  void SayGoodbye(b2Fixture*) override {}
};

b2World& Solver::World() {
  static SolverListener goodbyes;
  if (!state.world) {
    state.world = std::make_unique<b2World>(ToSolver(Physics::gravity));
    state.world->SetAllowSleeping(false);  // `PutRestingBodiesToSleep` does this instead
    state.world->SetAutoClearForces(false);
    ContactFilter::Install(*state.world);
    state.world->SetDestructionListener(&goodbyes);
    Contacts::Listen(*state.world);
    const b2BodyDef definition;
    state.ground = state.world->CreateBody(&definition);
  }
  return *state.world;
}

void Solver::Reset() {
  Contacts::Reset();
  Triggers::Reset();
  for (TrackedObject& each : state.trackedObjects)
    if (each.object) each.object->SetTrackingId(-1);
  state = {};
  SceneObject::movedObjectIds.clear();
}

bool Solver::IsEmpty() { return state.freeTrackingIds.size() == state.trackedObjects.size(); }

// Syncs bodies before colliders, because collider shapes are stored in the frame of their body.
void Solver::FollowMovedObjects() {
  const std::vector<int> moved = std::exchange(SceneObject::movedObjectIds, {});
  for (const int index : moved) {
    const TrackedObject& each = state.trackedObjects[index];
    if (!each.object) continue;
    each.object->RestartTracking();
    if (each.body && each.body->solid) Follow(*each.body);
  }
  for (const int index : moved)
    for (Collider* collider : state.trackedObjects[index].colliders) Follow(*collider);
}

void Solver::ApplyPendingChanges() {
  if (!SceneObject::movedObjectIds.empty()) FollowMovedObjects();
  if (!state.unbuiltColliders.empty())
    for (Collider* each : std::exchange(state.unbuiltColliders, {})) {
      each->isBuildPending = false;
      Build(*each);
    }
  if (!state.massChanged.empty())
    for (Body* each : std::exchange(state.massChanged, {})) {
      each->isMassOutdated = false;
      ApplyMass(*each);
    }
  if (std::exchange(state.mustRetryIdleJoints, false) && !state.idleJoints.empty()) {
    for (Joint* each : state.idleJoints) TryCreate(*each);
    std::erase_if(state.idleJoints, [](const Joint* each) { return each->made; });
  }
}

// Wakes the limbs that moved since the last step, but only those with something nearby. Most limbs touch
// nothing and should cost nothing.
void Solver::WakeMovedLimbs() {
  if (state.movedLimbs.empty()) return;
  // The library only offers a const contact manager, and would look for new pairs too late.
  const_cast<b2ContactManager&>(World().GetContactManager()).FindNewContacts();
  for (Body* each : std::exchange(state.movedLimbs, {}))
    if (each->solid->GetContactList()) each->solid->SetAwake(true);
}

// Platforms are moved by their parent objects, not by the solver. But the solver has to know their velocity,
// so that they carry along what stands on them.
void Solver::UpdatePlatformVelocities() {
  for (Body* platform : state.platforms) {
    const Body& driver = MovingAncestorOf(*platform);
    platform->solid->SetLinearVelocity(ToSolver(driver.VelocityAt(platform->Object().Position())));
    platform->solid->SetAngularVelocity(driver.solid->GetAngularVelocity());
  }
}

void Solver::Step() {
  ApplyPendingChanges();
  WakeMovedLimbs();
  UpdatePlatformVelocities();
  b2World& world = World();
  world.SetContinuousPhysics(state.fastest * step > continuousFrom);
  world.Step(step, velocityIterations, positionIterations);
  if (std::exchange(state.hasForcesToClear, false)) world.ClearForces();
  Carry();
  if (++state.stepCount % stepsBetweenSleepChecks == 0) PutRestingBodiesToSleep();
  ApplyPendingChanges();  // moves what is attached to the bodies that moved
  Triggers::FindOverlaps();
  Contacts::Deliver();
  Triggers::Deliver();
}

// Moves the objects to where the solver has moved their bodies.
void Solver::Carry() {
  float fastest = 0;
  bool isLost = false;
  for (Body* body : state.simulatedBodies) {
    b2Body& solid = *body->solid;
    if (!solid.IsAwake()) continue;
    if (std::exchange(body->neverAwake, false)) WakeNewNeighbors(solid);
    const float speed = solid.GetLinearVelocity().LengthSquared();
    if (body->solverRole != SolverRole::Dynamic && speed == 0 && solid.GetAngularVelocity() == 0) {
      solid.SetAwake(false);  // otherwise it would keep everything that rests on it awake
      body->previousPose = body->currentPose;
      continue;
    }
    if (body->solverRole == SolverRole::Platform) continue;
    fastest = std::max(fastest, speed);
    const bool rests = speed < restSpeed * restSpeed && std::abs(solid.GetAngularVelocity()) < restTurn;
    body->restTime = rests && body->maySleep ? body->restTime + step : 0;

    const b2Transform& place = solid.GetTransform();
    body->previousPose = body->currentPose;
    if (!(place.p.LengthSquared() < worldsEnd * worldsEnd)) {
      isLost = true;
      continue;
    }
    if (ToSolver(body->currentPose.position) == place.p && body->radians == solid.GetAngle()) continue;
    body->radians = solid.GetAngle();
    body->currentPose = {FromSolver(place.p), body->radians / degreesToRadians};
    body->Object().SetPoseFromPhysics(body->currentPose.position, body->currentPose.angle, place.q.c,
                                      place.q.s);
    body->syncedMoveCount = body->Object().MoveCount();
  }
  state.fastest = std::isfinite(fastest) ? std::sqrt(fastest) : 0;
  if (isLost) ResetInvalidBodies();
  RestoreDynamicBodies();
}

// A dynamic body doesn't follow its parent object, so put it back to where the solver has it.
void Solver::RestoreDynamicBodies() {
  for (std::size_t i = 0; i < SceneObject::movedObjectIds.size(); ++i) {
    Body* body = TrackedBody(SceneObject::movedObjectIds[i]);
    if (!body || !body->solid || body->solverRole != SolverRole::Dynamic) continue;
    const b2Rot turn = body->solid->GetTransform().q;
    body->Object().SetPoseFromPhysics(body->currentPose.position, body->currentPose.angle, turn.c, turn.s);
    body->syncedMoveCount = body->Object().MoveCount();
  }
}

// Joints that contradict each other can fling a body to infinity, along with everything it touches, even
// static ground. Such bodies return to their last position, and their joints are recreated.
void Solver::ResetInvalidBodies() {
  for (b2Body* solid = World().GetBodyList(); solid; solid = solid->GetNext()) {
    const bool inWorld = solid->GetPosition().LengthSquared() < worldsEnd * worldsEnd;
    if (inWorld && solid->GetLinearVelocity().IsValid() && b2IsValid(solid->GetAngularVelocity())) continue;
    Body* body = BodyOf(*solid);
    if (body) {
      Log::Error("{} left the world", body->Object().name);
      solid->SetTransform(ToSolver(body->currentPose.position), body->radians);
    } else if (b2Fixture* fixture = solid->GetFixtureList()) {
      const SceneObject& object = ColliderOf(*fixture).Object();
      solid->SetTransform(ToSolver(object.Position()), static_cast<float>(object.Angle() * degreesToRadians));
    } else {
      solid->SetTransform(b2Vec2_zero, 0);
    }
    // Only switching to static clears a velocity that is NaN.
    solid->SetType(b2_kinematicBody);
    solid->SetType(b2_staticBody);
    RebuildJoints(*solid);
    if (body) Configure(*body);
  }
}

}  // namespace quill
