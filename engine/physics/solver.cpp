#include "engine/physics/solver.h"

#include <algorithm>
#include <memory>

#include "engine/physics/contacts.h"
#include "engine/physics/physics.h"
#include "engine/physics/triggers.h"
#include "engine/time/clock.h"

namespace quill {

namespace {

constexpr int velocityIterations = 10, positionIterations = 4;  // towers creep with fewer
constexpr double continuousFrom = 0.16;                         // units a step; slower bodies skip nothing
constexpr float restSpeed = 0.06f, restTurn = 0.06f;            // units and radians per second
constexpr float timeToSleep = 0.6f;
constexpr int stepsBetweenSleepChecks = 5;
constexpr float worldsEnd = 1e5f;
constexpr float immovable = 1e30f;  // the mass of posed bodies
constexpr float step = static_cast<float>(Time::physicsStep);

// An object that carries a body or colliders, to be told when it is moved.
struct Followed {
  SceneObject* object = nullptr;
  Body* body = nullptr;
  std::vector<Collider*> colliders;
};

struct State {
  std::unique_ptr<b2World> world;
  b2Body* ground = nullptr;  // what joints without a body hold on to
  std::vector<Followed> followed;
  std::vector<int> freeFollowed;
  std::vector<Body*> movers;  // every simulated body that is not static
  std::vector<Collider*> pending;
  std::vector<Body*> massChanged;
  std::vector<Body*> posed;  // moved since the last step
  std::vector<Joint*> idleJoints;
  bool jointsMayHold = false;
  bool forcesActed = false;
  double fastest = 0;
  int stepCount = 0;
  unsigned visit = 0;
  int lastNumber = 0;
};

State state;

int FollowerFor(SceneObject& object) {
  if (object.Follower() >= 0) return object.Follower();
  int index;
  if (state.freeFollowed.empty()) {
    index = static_cast<int>(state.followed.size());
    state.followed.emplace_back();
  } else {
    index = state.freeFollowed.back();
    state.freeFollowed.pop_back();
  }
  state.followed[index].object = &object;
  object.SetFollower(index);
  return index;
}

void ReleaseFollower(SceneObject& object) {
  const int index = object.Follower();
  if (index < 0 || state.followed[index].body || !state.followed[index].colliders.empty()) return;
  state.followed[index].object = nullptr;
  state.freeFollowed.push_back(index);
  object.SetFollower(-1);
}

// From an object's own frame into the frame of a body, which neither scales nor mirrors.
Affine PlaceIn(const b2Body& solid, Vec2 position, const SceneObject& object) {
  const double c = solid.GetTransform().q.c, s = solid.GetTransform().q.s;
  const auto turnBack = [c, s](Vec2 v) { return Vec2{v.x * c + v.y * s, -v.x * s + v.y * c}; };
  const Affine& world = object.World();
  return {turnBack(world.xAxis), turnBack(world.yAxis), turnBack(world.origin - position)};
}

bool Same(const Affine& a, const Affine& b) {
  constexpr double tolerance = 2e-5;
  const auto near = [](Vec2 p, Vec2 q) {
    return std::abs(p.x - q.x) < tolerance && std::abs(p.y - q.y) < tolerance;
  };
  return near(a.xAxis, b.xAxis) && near(a.yAxis, b.yAxis) && near(a.origin, b.origin);
}

// The solver counts full turns, objects do not: take the turn that is nearest to the last.
float NearestTurn(double degrees, float radians) {
  const double last = radians / degreesToRadians;
  return static_cast<float>((last + SignedAngle(degrees - last)) * degreesToRadians);
}

// New pairs are looked for in the coming step, instead of at its end.
void LookForPairs() { state.ground->SetTransform(b2Vec2_zero, 0); }

class LayerFilter : public b2ContactFilter {
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    const unsigned either = a->GetFilterData().maskBits | b->GetFilterData().maskBits;
    if (either & (isTrigger | isQueriesOnly)) return false;
    if (!Layers::Touch(LayerOf(*a), LayerOf(*b))) return false;
    if (!(either & (ignoresSome | isPosed))) return true;
    if ((Has(*a, isPosed) && Rests(*b)) || (Has(*b, isPosed) && Rests(*a))) return false;
    if (Has(*a, ignoresSome) && Has(*b, ignoresSome) && Solver::Ignore(ColliderOf(*a), ColliderOf(*b)))
      return false;
    return !CarryEachOther(*a, *b);
  }

  // A living limb does not stir what stands beside it. Once that moves, the two are asked again.
  static bool Rests(b2Fixture& fixture) {
    const b2Body& solid = *fixture.GetBody();
    return solid.GetType() == b2_dynamicBody && !solid.IsAwake();
  }

  // What rides on a body does not push it, nor the others that ride with it.
  static bool CarryEachOther(b2Fixture& a, b2Fixture& b) {
    if (!Has(a, isPosed) && !Has(b, isPosed)) return false;
    const Body *bodyA = BodyOf(*a.GetBody()), *bodyB = BodyOf(*b.GetBody());
    return bodyA && bodyB &&
           (bodyA->Object().IsBelow(bodyB->Object()) || bodyB->Object().IsBelow(bodyA->Object()) ||
            (Has(a, isPosed) && Has(b, isPosed) && &bodyA->Object().Root() == &bodyB->Object().Root()));
  }
};

}  // namespace

// Tells joints that they went with one of their bodies.
class SolverListener : public b2DestructionListener {
  void SayGoodbye(b2Joint* joint) override {
    if (auto* owner = reinterpret_cast<Joint*>(joint->GetUserData().pointer)) Solver::Lost(*owner);
  }
  void SayGoodbye(b2Fixture*) override {}
};

b2World& Solver::World() {
  static LayerFilter filter;
  static SolverListener goodbyes;
  if (!state.world) {
    state.world = std::make_unique<b2World>(ToSolver(Physics::gravity));
    state.world->SetAllowSleeping(false);  // we have a rule of our own
    state.world->SetAutoClearForces(false);
    state.world->SetContactFilter(&filter);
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

// --- Bodies

Solver::Part Solver::PartFor(const Body& body) {
  if (body.kind == BodyType::Static) return Part::Static;
  const bool frozen = body.freezeX && body.freezeY && body.freezeRotation;
  if (body.kind == BodyType::Dynamic && !frozen) return Part::Dynamic;
  return body.carrier ? Part::Posed : Part::Kinematic;
}

Body* Solver::FollowedBody(int follower) { return follower < 0 ? nullptr : state.followed[follower].body; }

void Solver::Enter(Body& body) {
  const int index = FollowerFor(body.Object());
  state.followed[index].body = &body;
  if (body.simulated) MakeSolid(body);
  Attach(body.Object());
}

void Solver::Simulate(Body& body, bool on) {
  if (on)
    MakeSolid(body);
  else
    DropSolid(body);
  Attach(body.Object());
}

void Solver::Leave(Body& body) {
  DropSolid(body);
  const int index = body.Object().Follower();
  if (index >= 0 && state.followed[index].body == &body) {
    state.followed[index].body = nullptr;
    ReleaseFollower(body.Object());
  }
}

void Solver::Attach(SceneObject& below) {
  const auto visit = [](auto&& self, SceneObject& object) -> void {
    if (object.Follower() >= 0)
      for (Collider* each : state.followed[object.Follower()].colliders) Rebuild(*each);
    for (SceneObject* child : object.Children()) {
      Body* rider = FollowedBody(child->Follower());
      if (!rider)
        self(self, *child);
      else if (rider->solid && rider->carrier != CarrierOf(*rider))
        Configure(*rider);
    }
  };
  visit(visit, below);
}

void Solver::MakeSolid(Body& body) {
  const Pose pose{body.Object().Position(), body.Object().Angle()};
  b2BodyDef definition;
  definition.position = ToSolver(pose.position);
  definition.angle = static_cast<float>(SignedAngle(pose.angle) * degreesToRadians);
  definition.userData.pointer = reinterpret_cast<std::uintptr_t>(&body);
  definition.type = b2_kinematicBody;
  body.solid = World().CreateBody(&definition);
  body.previousPose = body.currentPose = pose;
  body.carriedMove = body.Object().MoveCount();
  body.radians = definition.angle;
  body.restTime = 0;
  body.mover = static_cast<int>(state.movers.size());
  state.movers.push_back(&body);
  Configure(body);
  body.feelsNothing = !body.startAwake;
  if (body.feelsNothing) body.solid->SetAwake(false);
  if (body.part == Part::Dynamic || body.part == Part::Kinematic) {
    if (body.velocity != Vec2{}) body.solid->SetLinearVelocity(ToSolver(body.velocity));
    if (body.angularVelocity != 0)
      body.solid->SetAngularVelocity(static_cast<float>(body.angularVelocity * degreesToRadians));
  }
  NoteSpeed(body);
  state.jointsMayHold = true;
}

// Whatever has slept since it was made has not felt yet what it stands on. It wakes when a neighbour goes,
// all of it or one fixture.
void Solver::WakeNeighbours(b2Body& solid, const b2Fixture* gone) {
  for (b2ContactEdge* edge = solid.GetContactList(); edge; edge = edge->next) {
    const b2Contact& contact = *edge->contact;
    const Body* neighbour = BodyOf(*edge->other);
    if (neighbour && neighbour->feelsNothing &&
        (!gone || contact.GetFixtureA() == gone || contact.GetFixtureB() == gone))
      edge->other->SetAwake(true);
  }
}

void Solver::DropSolid(Body& body) {
  if (!body.solid) return;
  WakeNeighbours(*body.solid);
  body.velocity = body.Velocity();
  body.angularVelocity = body.AngularVelocity();
  for (Collider* each : std::exchange(body.colliders, {})) {
    each->fixtures.clear();  // they go with the solid
    each->holder = nullptr;
    each->body = nullptr;
    Rebuild(*each);
  }
  body.rail = nullptr;
  World().DestroyBody(std::exchange(body.solid, nullptr));
  state.movers[body.mover] = state.movers.back();
  state.movers[body.mover]->mover = body.mover;
  state.movers.pop_back();
  body.mover = -1;
  std::erase(state.posed, &body);
  if (std::exchange(body.massIsOld, false)) std::erase(state.massChanged, &body);
}

Body* Solver::CarrierOf(const Body& body) {
  for (const SceneObject* above = body.Object().Parent(); above; above = above->Parent())
    if (Body* found = FollowedBody(above->Follower()); found && found->solid) return found;
  return nullptr;
}

// What a body is decides whether its joints hold.
void Solver::ReleaseJoints(b2Body& solid) {
  for (b2JointEdge* edge = solid.GetJointList(); edge;) {
    auto* joint = reinterpret_cast<Joint*>(edge->joint->GetUserData().pointer);
    edge = edge->next;
    if (joint) Rebuild(*joint);
  }
}

void Solver::Configure(Body& body) {
  if (!body.solid) return;
  body.carrier = CarrierOf(body);
  const Part part = PartFor(body);
  b2Body& solid = *body.solid;
  if (std::exchange(body.part, part) != part) {
    ReleaseJoints(solid);
    solid.SetAwake(true);  // a limb that turns loose falls
  }
  // Posed limbs are dynamic bodies that nothing can move: so the solver itself finds what ground and
  // structures they touch, and they can turn loose without losing a contact.
  const b2BodyType type = part == Part::Static      ? b2_staticBody
                          : part == Part::Kinematic ? b2_kinematicBody
                                                    : b2_dynamicBody;
  if (solid.GetType() != type) {
    solid.SetType(type);
    LookForPairs();
  }
  const bool frozen = body.freezeX && body.freezeY && body.freezeRotation;
  if (part == Part::Posed || frozen) {
    solid.SetLinearVelocity(b2Vec2_zero);
    solid.SetAngularVelocity(0);
  }
  const bool loose = part == Part::Dynamic;
  solid.SetFixedRotation(part == Part::Posed || (loose && body.freezeRotation));
  solid.SetGravityScale(loose ? static_cast<float>(body.gravityScale) : 0);
  solid.SetLinearDamping(loose ? static_cast<float>(body.drag) : 0);
  solid.SetAngularDamping(loose ? static_cast<float>(body.angularDrag) : 0);
  solid.SetBullet(loose && body.continuous);
  ApplyRail(body, part);
  ApplyMass(body);
  for (Collider* each : body.colliders) Refilter(*each);
  state.jointsMayHold = true;
}

// The library can lock a body's rotation only; a rail holds x or y.
void Solver::ApplyRail(Body& body, Part part) {
  if (body.rail) World().DestroyJoint(std::exchange(body.rail, nullptr));
  if (part != Part::Dynamic || (!body.freezeX && !body.freezeY)) return;
  const b2Vec2 place = body.solid->GetPosition();
  if (body.freezeX && body.freezeY) {
    b2RevoluteJointDef pin;
    pin.Initialize(state.ground, body.solid, place);
    pin.collideConnected = true;
    body.rail = World().CreateJoint(&pin);
  } else {
    b2WheelJointDef rail;  // the one joint that slides and turns freely
    rail.Initialize(state.ground, body.solid, place, body.freezeX ? b2Vec2(0, 1) : b2Vec2(1, 0));
    rail.collideConnected = true;
    body.rail = World().CreateJoint(&rail);
  }
}

void Solver::MassChanged(Body& body) {
  if (!body.solid || body.massIsOld) return;
  body.massIsOld = true;
  state.massChanged.push_back(&body);
}

void Solver::ApplyMass(Body& body) {
  const Part part = body.part;
  if (part == Part::Posed) {
    const b2MassData data{immovable, b2Vec2_zero, 0};
    body.solid->SetMassData(&data);
    return;
  }
  if (part != Part::Dynamic) return;

  // The shapes give centre and inertia as if the mass were spread evenly over them.
  struct Share {
    double area, inertia;  // about its own centre
    Vec2 center;
  };
  static std::vector<Share> shares;
  shares.clear();
  const auto collect = [&](bool triggers) {
    for (const Collider* collider : body.colliders) {
      if (collider->trigger != triggers || collider->role == Collider::Role::SolidOnly) continue;
      for (const b2Fixture* fixture : collider->fixtures) {
        b2MassData data;
        fixture->GetShape()->ComputeMass(&data, 1);
        if (data.mass <= 0) continue;
        const Vec2 center = FromSolver(data.center);
        shares.push_back({data.mass, data.I - data.mass * center.LengthSquared(), center});
      }
    }
  };
  collect(false);
  if (shares.empty()) collect(true);
  double area = 0;
  Vec2 center;
  for (const Share& each : shares) {
    area += each.area;
    center += each.center * each.area;
  }
  center = body.massCenter.value_or(area > 0 ? center / area : Vec2{});
  double inertia = 0;
  for (const Share& each : shares)
    inertia += std::max(0.0, each.inertia) + each.area * (each.center - center).LengthSquared();
  inertia = area > 0 ? inertia * body.mass / area : body.mass / 2;
  inertia = std::max(body.inertia.value_or(inertia), 1e-4 * body.mass);

  b2MassData data{static_cast<float>(body.mass), ToSolver(center), 0};
  const float offset = data.mass * b2Dot(data.center, data.center);
  data.I = static_cast<float>(inertia) + offset;
  if (data.I - offset <= 0) data.I *= 1.001f;  // rounding ate it
  body.solid->SetMassData(&data);
}

// Takes over the place to which the game, an animator or a carrier has moved a body.
void Solver::Follow(Body& body) {
  if (body.Object().MoveCount() == body.carriedMove) return;
  body.carriedMove = body.Object().MoveCount();
  const Pose pose{body.Object().Position(), body.Object().Angle()};
  b2Body& solid = *body.solid;
  const b2Vec2 position = ToSolver(pose.position);
  const float radians = NearestTurn(pose.angle, solid.GetAngle());
  if (position == solid.GetPosition() && std::abs(radians - solid.GetAngle()) < 1e-6f) return;
  body.previousPose = body.currentPose = pose;
  body.radians = radians;
  solid.SetTransform(position, radians);
  const Part part = body.part;
  if (part == Part::Posed) {
    state.posed.push_back(&body);
    return;
  }
  if (part == Part::Dynamic) {
    solid.SetAwake(true);
    body.restTime = 0;
    if (body.rail) ApplyRail(body, part);
  }
  for (b2ContactEdge* edge = solid.GetContactList(); edge; edge = edge->next) edge->other->SetAwake(true);
}

Vec2 Solver::CarriedVelocity(const Body& body) {
  const Body* moving = &body;
  while (moving->carrier && moving->part == Part::Posed) moving = moving->carrier.Get();
  return moving->Velocity();
}

void Solver::NoteSpeed(const Body& body) { state.fastest = std::max(state.fastest, body.Speed()); }
void Solver::NoteForce() { state.forcesActed = true; }

// --- Colliders

void Solver::NumberOnce(Collider& collider) {
  if (collider.number == 0) collider.number = ++state.lastNumber;
}

bool Solver::Ignore(const Collider& a, const Collider& b) {
  return std::any_of(a.ignored.begin(), a.ignored.end(),
                     [&](const Ref<Collider>& each) { return each == &b; });
}

void Solver::Enter(Collider& collider) {
  NumberOnce(collider);
  state.followed[FollowerFor(collider.Object())].colliders.push_back(&collider);
  Rebuild(collider);
}

void Solver::Leave(Collider& collider) {
  Unbuild(collider);
  if (collider.area >= 0) Triggers::Remove(collider);
  if (collider.pending) {
    // The latest are the likeliest.
    const auto at = std::find(state.pending.rbegin(), state.pending.rend(), &collider);
    state.pending.erase(std::next(at).base());
    collider.pending = false;
  }
  const int index = collider.Object().Follower();
  if (index < 0) return;
  std::erase(state.followed[index].colliders, &collider);
  ReleaseFollower(collider.Object());
}

void Solver::Rebuild(Collider& collider) {
  if (collider.pending) return;
  collider.pending = true;
  state.pending.push_back(&collider);
}

b2Filter Solver::FilterFor(const Collider& collider) {
  b2Filter filter;
  filter.categoryBits = static_cast<std::uint16_t>(collider.Object().Layer());
  filter.maskBits = 0;
  if (collider.trigger) filter.maskBits |= isTrigger;
  if (collider.role == Collider::Role::SolidOnly) filter.maskBits |= isSolidOnly;
  if (collider.role == Collider::Role::QueriesOnly) filter.maskBits |= isQueriesOnly;
  if (!collider.ignored.empty()) filter.maskBits |= ignoresSome;
  if (collider.body && collider.body->part == Part::Posed) filter.maskBits |= isPosed;
  if (collider.body && collider.body->walker) filter.maskBits |= isWalker;
  return filter;
}

void Solver::Refilter(Collider& collider) {
  if (collider.fixtures.empty()) return;
  const b2Filter filter = FilterFor(collider);
  for (b2Fixture* each : collider.fixtures) each->SetFilterData(filter);
  LookForPairs();
}

b2FixtureDef Solver::SettingsFor(Collider& collider) {
  b2FixtureDef settings;
  settings.friction = static_cast<float>(collider.friction);
  settings.restitution = static_cast<float>(collider.bounce);
  settings.isSensor = collider.trigger;
  settings.filter = FilterFor(collider);
  settings.userData.pointer = reinterpret_cast<std::uintptr_t>(&collider);
  return settings;
}

ShapeMaker Solver::MoreShapes(Collider& collider) {
  if (collider.body) MassChanged(*collider.body);
  return {*collider.holder, SettingsFor(collider), collider.fixtures};
}

void Solver::DropFixture(Collider& collider, b2Fixture* fixture) {
  WakeNeighbours(*collider.holder, fixture);
  collider.holder->DestroyFixture(fixture);
  *std::find(collider.fixtures.begin(), collider.fixtures.end(), fixture) = collider.fixtures.back();
  collider.fixtures.pop_back();
  if (collider.body) MassChanged(*collider.body);
}

void Solver::Unbuild(Collider& collider) {
  if (collider.holder) {
    WakeNeighbours(*collider.holder);
    if (!collider.body) {
      World().DestroyBody(collider.holder);
    } else {
      for (b2Fixture* each : collider.fixtures) collider.holder->DestroyFixture(each);
      MassChanged(*collider.body);
    }
  }
  if (collider.body) std::erase(collider.body->colliders, &collider);
  collider.fixtures.clear();
  collider.holder = nullptr;
  collider.body = nullptr;
}

Affine Solver::PlaceNow(const Collider& collider) {
  const SceneObject& frame = collider.body ? collider.body->Object() : collider.Object();
  return PlaceIn(*collider.holder, frame.Position(), collider.Object());
}

void Solver::Build(Collider& collider) {
  Unbuild(collider);
  SceneObject& object = collider.Object();
  collider.body = object.GetInParents<Body>();
  if (collider.body) {
    if (!collider.body->solid) {
      collider.body = nullptr;  // out of the world with its body
      return;
    }
    collider.body->colliders.push_back(&collider);
    collider.holder = collider.body->solid;
    MassChanged(*collider.body);
  } else {
    b2BodyDef definition;
    definition.position = ToSolver(object.Position());
    definition.angle = static_cast<float>(object.Angle() * degreesToRadians);
    collider.holder = World().CreateBody(&definition);
  }
  collider.builtPlace = PlaceNow(collider);
  ShapeMaker shapes = MoreShapes(collider);
  collider.Build(collider.builtPlace, shapes);
  if (collider.trigger)
    Triggers::Add(collider);
  else if (collider.area >= 0)
    Triggers::Remove(collider);
}

void Solver::Follow(Collider& collider) {
  if (collider.pending || !collider.holder) return;
  SceneObject& object = collider.Object();
  if (!collider.body) {
    const b2Vec2 position = ToSolver(object.Position());
    const float angle = static_cast<float>(object.Angle() * degreesToRadians);
    if (position != collider.holder->GetPosition() || angle != collider.holder->GetAngle()) {
      collider.holder->SetTransform(position, angle);
      for (b2ContactEdge* edge = collider.holder->GetContactList(); edge; edge = edge->next)
        edge->other->SetAwake(true);
    }
  }
  if (!Same(PlaceNow(collider), collider.builtPlace)) Rebuild(collider);
}

// --- Joints

void Solver::Enter(Joint& joint) {
  state.idleJoints.push_back(&joint);
  state.jointsMayHold = true;
}

void Solver::Leave(Joint& joint) {
  if (joint.made)
    World().DestroyJoint(std::exchange(joint.made, nullptr));
  else
    std::erase(state.idleJoints, &joint);
}

void Solver::Lost(Joint& joint) {
  joint.made = nullptr;
  state.idleJoints.push_back(&joint);
}

void Solver::Rebuild(Joint& joint) {
  if (!joint.Live()) return;
  Leave(joint);
  Enter(joint);
}

void Solver::TryHold(Joint& joint) {
  Body* own = joint.GetInParents<Body>();
  Body* other = joint.connectedBody.Get();
  const bool toWorld = joint.connectedBody.Identity() == 0;  // never named, rather than lost
  if (!own || !own->solid || own == other || (!toWorld && (!other || !other->solid))) return;
  // Between posed limbs a joint has nothing to do yet.
  if (own->part != Part::Dynamic && (!other || other->part != Part::Dynamic)) return;
  // Nor between a posed limb and the holder that carries it.
  const auto carries = [](const Body& a, const Body& b) {
    return b.part == Part::Posed && b.Object().IsBelow(a.Object());
  };
  if (other && (carries(*own, *other) || carries(*other, *own))) return;

  JointPlace place{};
  place.a = other ? other->solid : state.ground;
  place.b = own->solid;
  const b2Vec2 anchor = ToSolver(joint.Object().ToWorld(joint.anchor));
  place.anchorB = place.b->GetLocalPoint(anchor);
  place.anchorA = joint.connectedAnchor
                      ? place.a->GetLocalPoint(ToSolver(
                            other ? other->Object().ToWorld(*joint.connectedAnchor) : *joint.connectedAnchor))
                      : place.a->GetLocalPoint(anchor);
  // The bodies may have made full turns since; the joint must not unwind them.
  const double turned = (place.b->GetAngle() - place.a->GetAngle()) / degreesToRadians;
  const double fromRest = SignedAngle(turned - joint.restAngle);
  place.restAngle = static_cast<float>((turned - fromRest) * degreesToRadians);
  joint.made = joint.Make(place);
  joint.made->GetUserData().pointer = reinterpret_cast<std::uintptr_t>(&joint);
}

// --- The step

void Solver::Sync() {
  if (!SceneObject::movedFollowers.empty()) {
    const std::vector<int> moved = std::exchange(SceneObject::movedFollowers, {});
    for (const int index : moved) {
      if (index >= static_cast<int>(state.followed.size())) continue;
      const Followed& each = state.followed[index];
      if (!each.object) continue;
      each.object->RestartFollowing();
      if (each.body && each.body->solid) Follow(*each.body);
    }
    for (const int index : moved)
      if (index < static_cast<int>(state.followed.size()))
        for (Collider* collider : state.followed[index].colliders) Follow(*collider);
  }
  if (!state.pending.empty()) {
    for (Collider* each : std::exchange(state.pending, {})) {
      each->pending = false;
      Build(*each);
    }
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

void Solver::Step() {
  Sync();
  WakePosed();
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
    body->feelsNothing = false;
    const float speed = solid.GetLinearVelocity().LengthSquared();
    if (body->part != Part::Dynamic && speed == 0 && solid.GetAngularVelocity() == 0) {
      solid.SetAwake(false);  // or it would keep awake what rests on it
      body->previousPose = body->currentPose;
      continue;
    }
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

  // A loose body below another one goes its own way.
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

// A group of touching bodies falls asleep together, once all of it has rested long enough. The library's own
// limits are too strict for heavy gravity.
void Solver::PutToSleep() {
  static std::vector<Body*> group;
  ++state.visit;
  for (Body* first : state.movers) {
    if (first->restTime < timeToSleep || first->visit == state.visit || !first->solid->IsAwake()) continue;
    bool rests = true;
    const auto join = [&](b2Body* solid) {
      Body* body = BodyOf(*solid);
      if (!body || solid->GetType() == b2_staticBody || body->part == Part::Posed) return;
      if (body->part == Part::Kinematic) {
        rests &= solid->GetLinearVelocity() == b2Vec2_zero && solid->GetAngularVelocity() == 0;
        return;
      }
      if (body->visit == state.visit) return;
      body->visit = state.visit;
      rests &= body->restTime >= timeToSleep || !solid->IsAwake();
      group.push_back(body);
    };
    group.clear();
    join(first->solid);
    for (std::size_t i = 0; i < group.size(); ++i) {
      b2Body& solid = *group[i]->solid;
      for (b2ContactEdge* edge = solid.GetContactList(); edge; edge = edge->next)
        if (edge->contact->IsTouching() && edge->contact->IsEnabled()) join(edge->other);
      for (b2JointEdge* edge = solid.GetJointList(); edge; edge = edge->next) join(edge->other);
    }
    if (!rests) continue;
    for (Body* each : group) {
      each->solid->SetAwake(false);
      each->previousPose = each->currentPose;
      each->restTime = 0;
    }
  }
}

}  // namespace quill
