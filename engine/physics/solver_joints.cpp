// A joint is created when both its bodies are simulated. If one of them leaves, the joint waits again.
#include "engine/physics/solver_state.h"

namespace quill {

void Solver::Enter(Joint& joint) {
  state.idleJoints.push_back(&joint);
  state.mustRetryIdleJoints = true;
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
  if (!joint.IsActiveAndEnabled()) return;
  Leave(joint);
  Enter(joint);
}

void Solver::TryCreate(Joint& joint) {
  Body* own = joint.GetInParents<Body>();
  Body* other = joint.connectedBody.Get();
  const bool toWorld = joint.connectedBody.Identity() == 0;  // never set, as opposed to destroyed
  if (!own || !own->solid || own == other || (!toWorld && (!other || !other->solid))) return;
  // A joint needs at least one dynamic body to have an effect.
  if (own->solverRole != SolverRole::Dynamic && (!other || other->solverRole != SolverRole::Dynamic)) return;
  // Between a posed limb and the body that carries it, a joint has no effect either.
  const auto carries = [](const Body& a, const Body& b) {
    return b.solverRole == SolverRole::Posed && b.Object().IsSelfOrDescendantOf(a.Object());
  };
  if (other && (carries(*own, *other) || carries(*other, *own))) return;

  JointSetup place{};
  place.a = other ? other->solid : state.ground;
  place.b = own->solid;
  const b2Vec2 anchor = ToSolver(joint.Object().ToWorld(joint.anchor));
  place.anchorB = place.b->GetLocalPoint(anchor);
  place.anchorA = joint.connectedAnchor
                      ? place.a->GetLocalPoint(ToSolver(
                            other ? other->Object().ToWorld(*joint.connectedAnchor) : *joint.connectedAnchor))
                      : place.a->GetLocalPoint(anchor);
  // The bodies may have made full turns since the joint was set up. The joint must not undo these turns.
  const double turned = (place.b->GetAngle() - place.a->GetAngle()) / degreesToRadians;
  const double fromRest = SignedAngle(turned - joint.restAngle);
  place.restAngle = static_cast<float>((turned - fromRest) * degreesToRadians);
  joint.made = joint.Make(place);
  joint.made->GetUserData().pointer = reinterpret_cast<std::uintptr_t>(&joint);
}

}  // namespace quill
