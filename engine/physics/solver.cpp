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

int SolverState::FollowerFor(SceneObject& object) {
  if (object.Follower() >= 0) return object.Follower();
  int index;
  if (freeFollowed.empty()) {
    index = static_cast<int>(followed.size());
    followed.emplace_back();
  } else {
    index = freeFollowed.back();
    freeFollowed.pop_back();
  }
  followed[index].object = &object;
  object.SetFollower(index);
  return index;
}

void SolverState::ReleaseFollower(SceneObject& object) {
  const int index = object.Follower();
  if (index < 0 || followed[index].body || !followed[index].colliders.empty()) return;
  followed[index].object = nullptr;
  freeFollowed.push_back(index);
  object.SetFollower(-1);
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
    state.world->SetAllowSleeping(false);  // `PutToSleep` does this instead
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
  for (Followed& each : state.followed)
    if (each.object) each.object->SetFollower(-1);
  state = {};
  SceneObject::movedFollowers.clear();
}

bool Solver::IsEmpty() { return state.freeFollowed.size() == state.followed.size(); }

// Bodies first, because collider shapes are stored in the frame of their body.
void Solver::FollowMoved() {
  const std::vector<int> moved = std::exchange(SceneObject::movedFollowers, {});
  for (const int index : moved) {
    const Followed& each = state.followed[index];
    if (!each.object) continue;
    each.object->RestartFollowing();
    if (each.body && each.body->solid) Follow(*each.body);
  }
  for (const int index : moved)
    for (Collider* collider : state.followed[index].colliders) Follow(*collider);
}

void Solver::Sync() {
  if (!SceneObject::movedFollowers.empty()) FollowMoved();
  if (!state.pending.empty())
    for (Collider* each : std::exchange(state.pending, {})) {
      each->pending = false;
      Build(*each);
    }
  if (!state.massChanged.empty())
    for (Body* each : std::exchange(state.massChanged, {})) {
      each->massIsOld = false;
      ApplyMass(*each);
    }
  if (std::exchange(state.jointsMayHold, false) && !state.idleJoints.empty()) {
    for (Joint* each : state.idleJoints) TryCreate(*each);
    std::erase_if(state.idleJoints, [](const Joint* each) { return each->made; });
  }
}

// Wakes the posed limbs that moved since the last step, but only those with something nearby. Most limbs
// touch nothing and should cost nothing.
void Solver::WakePosed() {
  if (state.posed.empty()) return;
  // The library only offers a const contact manager, and would look for new pairs too late.
  const_cast<b2ContactManager&>(World().GetContactManager()).FindNewContacts();
  for (Body* each : std::exchange(state.posed, {}))
    if (each->solid->GetContactList()) each->solid->SetAwake(true);
}

// Decks follow their objects, but the solver has to know their velocity. Otherwise they would slip away from
// under whatever stands on them.
void Solver::DriveDecks() {
  for (Body* deck : state.decks) {
    const Body& driver = DriverOf(*deck);
    deck->solid->SetLinearVelocity(ToSolver(driver.VelocityAt(deck->Object().Position())));
    deck->solid->SetAngularVelocity(driver.solid->GetAngularVelocity());
  }
}

void Solver::Step() {
  Sync();
  WakePosed();
  DriveDecks();
  b2World& world = World();
  world.SetContinuousPhysics(state.fastest * step > continuousFrom);
  world.Step(step, velocityIterations, positionIterations);
  if (std::exchange(state.forcesActed, false)) world.ClearForces();
  Carry();
  if (++state.stepCount % stepsBetweenSleepChecks == 0) PutToSleep();
  Sync();  // moves what is attached to the bodies that moved
  Triggers::FindOverlaps();
  Contacts::Deliver();
  Triggers::Deliver();
}

// Moves the objects to where the solver has moved their bodies.
void Solver::Carry() {
  float fastest = 0;
  bool isLost = false;
  for (Body* body : state.movers) {
    b2Body& solid = *body->solid;
    if (!solid.IsAwake()) continue;
    if (std::exchange(body->neverAwake, false)) WakeNeighbors(solid);
    const float speed = solid.GetLinearVelocity().LengthSquared();
    if (body->solverRole != SolverRole::Dynamic && speed == 0 && solid.GetAngularVelocity() == 0) {
      solid.SetAwake(false);  // otherwise it would keep everything that rests on it awake
      body->previousPose = body->currentPose;
      continue;
    }
    if (body->solverRole == SolverRole::Deck) continue;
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
    body->Object().CarryTo(body->currentPose.position, body->currentPose.angle, place.q.c, place.q.s);
    body->carriedMove = body->Object().MoveCount();
  }
  state.fastest = std::isfinite(fastest) ? std::sqrt(fastest) : 0;
  if (isLost) RecoverLostBodies();
  KeepLooseBodies();
}

// A dynamic body doesn't follow its parent object, so put it back to where the solver has it.
void Solver::KeepLooseBodies() {
  for (std::size_t i = 0; i < SceneObject::movedFollowers.size(); ++i) {
    Body* body = FollowedBody(SceneObject::movedFollowers[i]);
    if (!body || !body->solid || body->solverRole != SolverRole::Dynamic) continue;
    const b2Rot turn = body->solid->GetTransform().q;
    body->Object().CarryTo(body->currentPose.position, body->currentPose.angle, turn.c, turn.s);
    body->carriedMove = body->Object().MoveCount();
  }
}

// Joints that contradict each other can fling a body to infinity, along with everything it touches, even
// static ground. Such bodies return to their last position, and their joints are recreated.
void Solver::RecoverLostBodies() {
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
