// Colliders in the solver's world: which body holds their fixtures, and when the fixtures are rebuilt.
#include <algorithm>

#include "engine/physics/solver_state.h"
#include "engine/physics/triggers.h"

namespace quill {

namespace {

// The transform from an object's own frame to the frame of a body, which is neither scaled nor mirrored.
Affine TransformInBody(const b2Body& solid, Vec2 position, const SceneObject& object) {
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

}  // namespace

void Solver::AssignCreationNumber(Collider& collider) {
  if (collider.number == 0) collider.number = ++state.lastNumber;
}

void Solver::Enter(Collider& collider) {
  AssignCreationNumber(collider);
  state.trackedObjects[state.FindOrCreateTrackingId(collider.Object())].colliders.push_back(&collider);
  Rebuild(collider);
}

void Solver::Leave(Collider& collider) {
  RemoveFixtures(collider);
  if (collider.triggerIndex >= 0) Triggers::Remove(collider);
  if (collider.isBuildPending) {
    // Search from the end: the newest ones are removed most often.
    const auto at = std::find(state.unbuiltColliders.rbegin(), state.unbuiltColliders.rend(), &collider);
    state.unbuiltColliders.erase(std::next(at).base());
    collider.isBuildPending = false;
  }
  const int index = collider.Object().TrackingId();
  if (index < 0) return;
  std::erase(state.trackedObjects[index].colliders, &collider);
  state.ReleaseTrackingId(collider.Object());
}

void Solver::Rebuild(Collider& collider) {
  if (collider.isBuildPending) return;
  collider.isBuildPending = true;
  state.unbuiltColliders.push_back(&collider);
}

b2Filter Solver::FilterFor(const Collider& collider) {
  b2Filter filter;
  filter.categoryBits = static_cast<std::uint16_t>(collider.Object().Layer());
  filter.maskBits = 0;
  if (collider.trigger) filter.maskBits |= isTrigger;
  if (collider.purpose == Collider::Purpose::SolidOnly) filter.maskBits |= isSolidOnly;
  if (collider.purpose == Collider::Purpose::QueriesOnly) filter.maskBits |= isQueriesOnly;
  if (!collider.ignored.empty()) filter.maskBits |= ignoresSome;
  if (collider.body && collider.body->solverRole == SolverRole::Posed) filter.maskBits |= isPosed;
  if (collider.body && collider.body->solverRole == SolverRole::Platform) filter.maskBits |= isPlatform;
  if (collider.body && collider.body->walker) filter.maskBits |= isWalker;
  return filter;
}

void Solver::UpdateFilter(Collider& collider) {
  if (collider.fixtures.empty()) return;
  const b2Filter filter = FilterFor(collider);
  for (b2Fixture* each : collider.fixtures) each->SetFilterData(filter);
  state.RequestContactSearch();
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

ShapeMaker Solver::ShapeMakerFor(Collider& collider) {
  if (collider.body) MarkMassOutdated(*collider.body);
  return {*collider.holder, SettingsFor(collider), collider.fixtures};
}

void Solver::DropFixture(Collider& collider, b2Fixture* fixture) {
  WakeNewNeighbors(*collider.holder, fixture);
  collider.holder->DestroyFixture(fixture);
  *std::ranges::find(collider.fixtures, fixture) = collider.fixtures.back();
  collider.fixtures.pop_back();
  if (collider.body) MarkMassOutdated(*collider.body);
}

void Solver::RemoveFixtures(Collider& collider) {
  if (collider.holder) {
    WakeNewNeighbors(*collider.holder);
    if (!collider.body) {
      World().DestroyBody(collider.holder);
    } else {
      for (b2Fixture* each : collider.fixtures) collider.holder->DestroyFixture(each);
      MarkMassOutdated(*collider.body);
    }
  }
  if (collider.body) std::erase(collider.body->colliders, &collider);
  collider.fixtures.clear();
  collider.holder = nullptr;
  collider.body = nullptr;
}

Affine Solver::CurrentTransform(const Collider& collider) {
  const SceneObject& frame = collider.body ? collider.body->Object() : collider.Object();
  return TransformInBody(*collider.holder, frame.Position(), collider.Object());
}

void Solver::Build(Collider& collider) {
  RemoveFixtures(collider);
  SceneObject& object = collider.Object();
  collider.body = object.GetInParents<Body>();
  if (collider.body) {
    if (!collider.body->solid) {
      collider.body = nullptr;  // its body isn't simulated, so the collider isn't either
      return;
    }
    collider.body->colliders.push_back(&collider);
    collider.holder = collider.body->solid;
    MarkMassOutdated(*collider.body);
  } else {
    b2BodyDef definition;
    definition.position = ToSolver(object.Position());
    definition.angle = static_cast<float>(object.Angle() * degreesToRadians);
    collider.holder = World().CreateBody(&definition);
  }
  collider.transformWhenBuilt = CurrentTransform(collider);
  ShapeMaker shapes = ShapeMakerFor(collider);
  collider.Build(collider.transformWhenBuilt, shapes);
  if (collider.trigger)
    Triggers::Add(collider);
  else if (collider.triggerIndex >= 0)
    Triggers::Remove(collider);
}

void Solver::Follow(Collider& collider) {
  if (collider.isBuildPending || !collider.holder) return;
  SceneObject& object = collider.Object();
  if (!collider.body) {
    const b2Vec2 position = ToSolver(object.Position());
    const float angle = static_cast<float>(object.Angle() * degreesToRadians);
    if (position != collider.holder->GetPosition() || angle != collider.holder->GetAngle()) {
      collider.holder->SetTransform(position, angle);
      WakeTouchingBodies(*collider.holder);
    }
  }
  if (Same(CurrentTransform(collider), collider.transformWhenBuilt)) return;
  // A sleeping neighbor would let the collider pass through.
  if (collider.body && !collider.trigger) WakeTouchingBodies(*collider.holder);
  Rebuild(collider);
}

}  // namespace quill
