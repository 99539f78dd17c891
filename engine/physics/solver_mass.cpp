// Applies the mass set by the game. Center of mass and inertia follow from the shapes, unless set as well.
#include <algorithm>

#include "engine/physics/solver_state.h"

namespace quill {

namespace {

constexpr float immovable = 1e30f;  // mass of bodies that follow their parent body and can't be pushed

// The contribution of one shape, with the mass spread evenly over the area of all shapes.
struct Share {
  double area, inertia;  // inertia is relative to `center`
  Vec2 center;
};
std::vector<Share> shares;  // global, to reuse its memory

void AddShares(const std::vector<b2Fixture*>& fixtures) {
  for (const b2Fixture* fixture : fixtures) {
    b2MassData data;
    fixture->GetShape()->ComputeMass(&data, 1);
    if (data.mass <= 0) continue;
    const Vec2 center = FromSolver(data.center);
    shares.push_back({data.mass, data.I - data.mass * center.LengthSquared(), center});
  }
}

}  // namespace

void Solver::MarkMassOutdated(Body& body) {
  if (!body.solid || body.isMassOutdated) return;
  body.isMassOutdated = true;
  state.massChanged.push_back(&body);
}

void Solver::ApplyMass(Body& body) {
  if (body.solverRole == SolverRole::Posed) {
    const b2MassData data{immovable, b2Vec2_zero, 0};
    body.solid->SetMassData(&data);
    return;
  }
  if (body.solverRole != SolverRole::Dynamic) return;

  shares.clear();
  const auto collect = [&](bool triggers) {
    for (const Collider* each : body.colliders)
      if (each->trigger == triggers && each->purpose != Collider::Purpose::SolidOnly)
        AddShares(each->fixtures);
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
  if (data.I - offset <= 0) data.I *= 1.001f;  // rounding must not make the inertia 0
  body.solid->SetMassData(&data);
}

}  // namespace quill
