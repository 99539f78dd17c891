#include "engine/data/log.h"
#include "engine/physics/contacts.h"
#include "engine/physics/physics.h"
#include "engine/physics/push_rules.h"
#include "engine/physics/solver_state.h"
#include "engine/physics/triggers.h"
#include "engine/time/clock.h"

namespace quill {

namespace {

constexpr int velocityIterations = 10, positionIterations = 4;  // towers creep with fewer
constexpr double continuousFrom = 0.16;                         // units a step; slower bodies skip nothing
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

// Tells joints that they went with one of their bodies.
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
    state.world->SetAllowSleeping(false);  // we have a rule of our own
    state.world->SetAutoClearForces(false);
    PushRules::Apply(*state.world);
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

// Bodies first: colliders lie in their body's frame.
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
    for (Joint* each : state.idleJoints) TryHold(*each);
    std::erase_if(state.idleJoints, [](const Joint* each) { return each->made; });
  }
}

// A posed limb takes part in the steps before which it was moved, and only where something is near: most
// touch nothing and shall cost nothing.
void Solver::WakePosed() {
  if (state.posed.empty()) return;
  // The library keeps this behind a constant view, but looks for pairs too late for us.
  const_cast<b2ContactManager&>(World().GetContactManager()).FindNewContacts();
  for (Body* each : std::exchange(state.posed, {}))
    if (each->solid->GetContactList()) each->solid->SetAwake(true);
}

// Decks follow their objects. But the solver has to know how fast, or they would slip away from under
// whatever stands on them.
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
  Sync();  // what rides on the bodies that moved
  Triggers::FindOverlaps();
  Contacts::Deliver();
  Triggers::Deliver();
}

// Puts the objects where the solver has moved their bodies.
void Solver::Carry() {
  float fastest = 0;
  bool isLost = false;
  for (Body* body : state.movers) {
    b2Body& solid = *body->solid;
    if (!solid.IsAwake()) continue;
    if (std::exchange(body->feelsNothing, false)) WakeNeighbours(solid);
    const float speed = solid.GetLinearVelocity().LengthSquared();
    if (body->part != Part::Dynamic && speed == 0 && solid.GetAngularVelocity() == 0) {
      solid.SetAwake(false);  // or it would keep awake what rests on it
      body->previousPose = body->currentPose;
      continue;
    }
    if (body->part == Part::Deck) continue;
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
  if (isLost) BringBack();
  KeepLooseBodies();
}

// A loose body below another one goes its own way.
void Solver::KeepLooseBodies() {
  for (std::size_t i = 0; i < SceneObject::movedFollowers.size(); ++i) {
    Body* body = FollowedBody(SceneObject::movedFollowers[i]);
    if (!body || !body->solid || body->part != Part::Dynamic) continue;
    const b2Rot turn = body->solid->GetTransform().q;
    body->Object().CarryTo(body->currentPose.position, body->currentPose.angle, turn.c, turn.s);
    body->carriedMove = body->Object().MoveCount();
  }
}

// Joints that contradict each other can fling a body off to infinity, and with it all that it touches, down
// to the ground. Such bodies go back to their last place, and their joints take hold anew.
void Solver::BringBack() {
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
    // Only turning static clears a velocity that is not a number.
    solid->SetType(b2_kinematicBody);
    solid->SetType(b2_staticBody);
    ReleaseJoints(*solid);
    if (body) Configure(*body);
  }
}

}  // namespace quill
