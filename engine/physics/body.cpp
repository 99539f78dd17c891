#include "engine/physics/body.h"

#include <algorithm>

#include "engine/physics/physics.h"
#include "engine/physics/solver.h"
#include "engine/time/clock.h"

namespace quill {

void Body::Describe(Type<Body>& type) {
  type.AddField("type", &Body::kind);
  type.AddFields<&Body::simulated, &Body::mass, &Body::massCenter, &Body::inertia, &Body::gravityScale,
                 &Body::drag, &Body::angularDrag, &Body::freezeX, &Body::freezeY, &Body::freezeRotation,
                 &Body::startAwake, &Body::continuous, &Body::walker, &Body::stepHeight, &Body::carries>();
}

COMPONENT(Body);

void Body::OnEnable() { Solver::Enter(*this); }
void Body::OnDisable() { Solver::Leave(*this); }
// A query after `OnDisable` may have attached the colliders to this disabled body, which isn't simulated.
// Attach them to another body.
void Body::OnDestroy() { Solver::Attach(Object()); }
void Body::OnParentChanged() { Solver::Configure(*this); }

void Body::SetKind(BodyType newKind) {
  if (kind == newKind) return;
  kind = newKind;
  Solver::Configure(*this);
}

void Body::SetSimulated(bool on) {
  if (simulated == on) return;
  simulated = on;
  if (IsActiveAndEnabled()) Solver::Simulate(*this, on);
}

void Body::SetMass(double newMass) {
  mass = newMass;
  Solver::MarkMassOutdated(*this);
}

Vec2 Body::WorldMassCenter() const {
  Solver::ApplyPendingChanges();
  return solid ? FromSolver(solid->GetWorldCenter()) : Object().Position();
}

void Body::SetGravityScale(double scale) {
  gravityScale = scale;
  if (!solid || solverRole != SolverRole::Dynamic) return;
  solid->SetGravityScale(static_cast<float>(scale));
  solid->SetAwake(true);
}

void Body::SetDrag(double newDrag) {
  drag = newDrag;
  if (solid && solverRole == SolverRole::Dynamic) solid->SetLinearDamping(static_cast<float>(drag));
}

void Body::SetAngularDrag(double newDrag) {
  angularDrag = newDrag;
  if (solid && solverRole == SolverRole::Dynamic) solid->SetAngularDamping(static_cast<float>(angularDrag));
}

Vec2 Body::Velocity() const { return solid ? FromSolver(solid->GetLinearVelocity()) : velocity; }

void Body::SetVelocity(Vec2 newVelocity) {
  velocity = newVelocity;
  if (!IsMovedBySolver()) return;
  solid->SetLinearVelocity(ToSolver(velocity));
  Solver::IncludeInHighestSpeed(*this);
}

double Body::AngularVelocity() const {
  return solid ? solid->GetAngularVelocity() / degreesToRadians : angularVelocity;
}

void Body::SetAngularVelocity(double degreesPerSecond) {
  angularVelocity = degreesPerSecond;
  if (IsMovedBySolver()) solid->SetAngularVelocity(static_cast<float>(degreesPerSecond * degreesToRadians));
}

Vec2 Body::VelocityAt(Vec2 worldPoint) const {
  return solid ? FromSolver(solid->GetLinearVelocityFromWorldPoint(ToSolver(worldPoint))) : velocity;
}

// Forces and impulses depend on center of mass and inertia, so apply pending collider changes first.
b2Body* Body::SolverBodyIfPushable() const {
  Solver::ApplyPendingChanges();
  return solid && solverRole == SolverRole::Dynamic ? solid : nullptr;
}

void Body::AddForce(Vec2 force) {
  if (b2Body* pushed = SolverBodyIfPushable()) pushed->ApplyForceToCenter(ToSolver(force), true);
  Solver::MarkForceApplied();
}

void Body::AddForceAt(Vec2 force, Vec2 worldPoint) {
  if (b2Body* pushed = SolverBodyIfPushable())
    pushed->ApplyForce(ToSolver(force), ToSolver(worldPoint), true);
  Solver::MarkForceApplied();
}

void Body::AddImpulse(Vec2 impulse) {
  if (b2Body* pushed = SolverBodyIfPushable()) pushed->ApplyLinearImpulseToCenter(ToSolver(impulse), true);
  Solver::IncludeInHighestSpeed(*this);
}

void Body::AddImpulseAt(Vec2 impulse, Vec2 worldPoint) {
  if (b2Body* pushed = SolverBodyIfPushable())
    pushed->ApplyLinearImpulse(ToSolver(impulse), ToSolver(worldPoint), true);
  Solver::IncludeInHighestSpeed(*this);
}

void Body::Freeze(bool x, bool y, bool rotation) {
  if (freezeX == x && freezeY == y && freezeRotation == rotation) return;
  freezeX = x;
  freezeY = y;
  freezeRotation = rotation;
  Solver::Configure(*this);
}

bool Body::Awake() const { return solid && solid->IsAwake(); }
void Body::Wake() {
  restTime = 0;
  if (solid) solid->SetAwake(true);
}
void Body::SetMaySleep(bool may) {
  maySleep = may;
  if (!may) Wake();
}

void Body::SetContinuousCollision(bool on) {
  continuous = on;
  if (solid) solid->SetBullet(on && solverRole == SolverRole::Dynamic);
}

void Body::SetIsWalker(bool on) {
  if (walker == on) return;
  walker = on;
  for (Collider* each : colliders) Solver::UpdateFilter(*each);
}

void Body::SetIsPlatform(bool on) {
  if (carries == on) return;
  carries = on;
  Solver::Configure(*this);
}

const std::vector<Collider*>& Body::Colliders() const {
  Solver::ApplyPendingChanges();
  return colliders;
}

void Body::Ignore(const Body& other, bool ignored) {
  for (Collider* mine : Colliders())
    for (Collider* theirs : other.Colliders()) mine->Ignore(*theirs, ignored);
}

Vec2 Body::SolvedMassCenter() const {
  return solid ? FromSolver(solid->GetWorldCenter()) : currentPose.position;
}

bool Body::IsInterpolated() const {
  return (previousPose.position != currentPose.position || previousPose.angle != currentPose.angle) &&
         Object().MoveCount() == syncedMoveCount;
}

bool Body::IsMovedBySolver() const {
  return solid && (solverRole == SolverRole::Dynamic || (solverRole == SolverRole::Kinematic && !Frozen()));
}

double Body::Load() const {
  double impulse = 0;
  for (const b2ContactEdge* each = solid ? solid->GetContactList() : nullptr; each; each = each->next) {
    b2Contact& contact = *each->contact;
    if (!contact.IsTouching()) continue;
    b2WorldManifold touch;
    contact.GetWorldManifold(&touch);
    const bool isFirst = contact.GetFixtureA()->GetBody() == solid;
    const double downwards = isFirst ? touch.normal.y : -touch.normal.y;
    const b2Manifold& manifold = *contact.GetManifold();
    for (int i = 0; i < manifold.pointCount; ++i)
      impulse += std::max(0.0, downwards) * manifold.points[i].normalImpulse;
  }
  return impulse / (-Physics::gravity.y * gravityScale * Time::physicsStep);
}

}  // namespace quill
