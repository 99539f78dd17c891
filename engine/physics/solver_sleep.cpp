#include "engine/physics/solver_state.h"

namespace quill {

namespace {

constexpr float timeToSleep = 0.6f;

}  // namespace

void Solver::Sleep(Body& body) {
  if (body.solid) body.solid->SetAwake(false);
  body.previousPose = body.currentPose;
  body.restTime = 0;
}

// Puts a group of touching bodies to sleep together, once all of them have rested long enough. The library's
// own thresholds are too strict for this game's strong gravity.
void Solver::PutRestingBodiesToSleep() {
  static std::vector<Body*> group;
  static unsigned visit = 0;
  ++visit;
  for (Body* first : state.simulatedBodies) {
    if (first->restTime < timeToSleep || first->visit == visit || !first->solid->IsAwake()) continue;
    bool rests = true;
    const auto join = [&](b2Body* solid) {
      Body* body = BodyOf(*solid);
      if (!body || solid->GetType() == b2_staticBody || body->solverRole == SolverRole::Posed) return;
      if (solid->GetType() == b2_kinematicBody) {
        rests &= solid->GetLinearVelocity() == b2Vec2_zero && solid->GetAngularVelocity() == 0;
        return;
      }
      if (body->visit == visit) return;
      body->visit = visit;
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
    for (Body* each : group) Sleep(*each);
  }
}

}  // namespace quill
