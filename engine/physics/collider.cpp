#include "engine/physics/collider.h"

#include <box2d/b2_distance.h>

#include <algorithm>
#include <array>
#include <limits>

#include "engine/data/convex_pieces.h"
#include "engine/physics/solver.h"

namespace quill {

void Collider::Describe(Type<Collider>& type) {
  type.AddFields<&Collider::trigger, &Collider::offset, &Collider::friction, &Collider::bounce>();
}

void Collider::OnCreate() { Solver::AssignCreationNumber(*this); }
void Collider::OnEnable() { Solver::Enter(*this); }
void Collider::OnDisable() { Solver::Leave(*this); }
void Collider::OnLayerChanged() { Solver::UpdateFilter(*this); }

void Collider::SetPurpose(Purpose newPurpose) {
  if (purpose == newPurpose) return;
  purpose = newPurpose;
  Solver::UpdateFilter(*this);
  if (body) Solver::MarkMassOutdated(*body);
}
void Collider::OnParentChanged() {
  if (IsActiveAndEnabled() && Object().GetInParents<Body>() != body) Solver::Rebuild(*this);
}
void Collider::RebuildShape() {
  if (IsActiveAndEnabled()) Solver::Rebuild(*this);
}

Body* Collider::AttachedBody() const { return Object().GetInParents<Body>(); }

void Collider::SetTrigger(bool on) {
  if (trigger == on) return;
  trigger = on;
  RebuildShape();
}

void Collider::SetOffset(Vec2 newOffset) {
  if (offset == newOffset) return;
  offset = newOffset;
  RebuildShape();
}

void Collider::SetFriction(double newFriction) {
  friction = newFriction;
  for (b2Fixture* each : fixtures) each->SetFriction(static_cast<float>(friction));
}

void Collider::SetBounce(double newBounce) {
  bounce = newBounce;
  for (b2Fixture* each : fixtures) each->SetRestitution(static_cast<float>(bounce));
}

void Collider::Ignore(Collider& other, bool isIgnored) {
  const auto note = [isIgnored](Collider& a, Collider& b) {
    std::erase_if(a.ignored, [&](const Ref<Collider>& each) { return !each || each == &b; });
    if (isIgnored) a.ignored.push_back(b);
    Solver::UpdateFilter(a);
  };
  note(*this, other);
  note(other, *this);
}

bool Collider::Ignores(const Collider& other) const {
  return std::ranges::any_of(ignored, [&](const Ref<Collider>& each) { return each == &other; });
}

Rect Collider::Bounds() const {
  Solver::ApplyPendingChanges();
  if (fixtures.empty()) return {Object().Position(), Object().Position()};
  constexpr float endless = std::numeric_limits<float>::max();
  b2AABB whole{{endless, endless}, {-endless, -endless}}, part;
  for (const b2Fixture* each : fixtures)
    for (int child = 0; child < each->GetShape()->GetChildCount(); ++child) {
      each->GetShape()->ComputeAABB(&part, each->GetBody()->GetTransform(), child);
      // Exclude the thin skin that the library adds around polygons.
      if (each->GetType() != b2Shape::e_circle) {
        const b2Vec2 skin(each->GetShape()->m_radius, each->GetShape()->m_radius);
        part.lowerBound += skin;
        part.upperBound -= skin;
      }
      whole.Combine(part);
    }
  return {FromSolver(whole.lowerBound), FromSolver(whole.upperBound)};
}

bool Collider::Contains(Vec2 worldPoint) const {
  Solver::ApplyPendingChanges();
  return std::ranges::any_of(
      fixtures, [point = ToSolver(worldPoint)](b2Fixture* each) { return each->TestPoint(point); });
}

Vec2 Collider::ClosestPoint(Vec2 worldPoint) const {
  if (Contains(worldPoint)) return worldPoint;
  const b2Vec2 point = ToSolver(worldPoint);
  b2DistanceInput input;
  input.proxyA.Set(&point, 1, 0);
  input.transformA.SetIdentity();
  Vec2 closest = Object().Position();
  float distance = std::numeric_limits<float>::max();
  for (b2Fixture* each : fixtures)
    for (int child = 0; child < each->GetShape()->GetChildCount(); ++child) {
      input.proxyB.Set(each->GetShape(), child);
      input.transformB = each->GetBody()->GetTransform();
      input.useRadii = each->GetType() == b2Shape::e_circle;
      b2SimplexCache cache{};
      b2DistanceOutput output;
      b2Distance(&output, &cache, &input);
      if (output.distance >= distance) continue;
      distance = output.distance;
      closest = FromSolver(output.pointB);
    }
  return closest;
}

// --- Shapes

namespace {

// Adds the collider's offset, which is in the object's frame.
Affine Shifted(const Affine& transform, Vec2 offset) {
  return {transform.xAxis, transform.yAxis, transform.Point(offset)};
}

void AddBox(Vec2 size, const Affine& transform, ShapeMaker& shapes) {
  const Vec2 half = size / 2;
  const std::array corners = Rect{-half, half}.Corners();
  shapes.AddPolygon(corners.data(), corners.size(), transform);
}

}  // namespace

COMPONENT(BoxCollider);
void BoxCollider::Describe(Type<BoxCollider>& type) {
  type.InheritFrom<Collider>();
  type.AddFields<&BoxCollider::size>();
}
void BoxCollider::SetSize(Vec2 newSize) {
  if (size == newSize) return;
  size = newSize;
  RebuildShape();
}
void BoxCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  AddBox(size, Shifted(transform, Offset()), shapes);
}

COMPONENT(CircleCollider);
void CircleCollider::Describe(Type<CircleCollider>& type) {
  type.InheritFrom<Collider>();
  type.AddFields<&CircleCollider::radius>();
}
void CircleCollider::SetRadius(double newRadius) {
  if (radius == newRadius) return;
  radius = newRadius;
  RebuildShape();
}
double CircleCollider::WorldRadius() const {
  const Affine& world = Object().World();
  return radius * std::max(world.xAxis.Length(), world.yAxis.Length());
}
void CircleCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  shapes.AddCircle(transform.Point(Offset()), WorldRadius());
}

COMPONENT(CapsuleCollider);
void CapsuleCollider::Describe(Type<CapsuleCollider>& type) {
  type.InheritFrom<Collider>();
  type.AddFields<&CapsuleCollider::size>();
}
void CapsuleCollider::SetSize(Vec2 newSize) {
  if (size == newSize) return;
  size = newSize;
  RebuildShape();
}
void CapsuleCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  const Affine moved = Shifted(transform, Offset());
  const bool lies = size.x > size.y;
  const double radius = std::min(size.x, size.y) / 2, half = std::max(size.x, size.y) / 2 - radius;
  const Vec2 end = lies ? Vec2{half, 0} : Vec2{0, half};
  const double worldRadius = radius * (lies ? transform.yAxis : transform.xAxis).Length();
  shapes.AddCircle(moved.Point(end), worldRadius);
  if (half <= 0) return;
  shapes.AddCircle(moved.Point(-end), worldRadius);
  AddBox(lies ? Vec2{2 * half, 2 * radius} : Vec2{2 * radius, 2 * half}, moved, shapes);
}

COMPONENT(PolygonCollider);
void PolygonCollider::Describe(Type<PolygonCollider>& type) {
  type.InheritFrom<Collider>();
  type.AddFields<&PolygonCollider::outlines>();
}
void PolygonCollider::SetOutlines(std::vector<Outline> newOutlines) {
  outlines = std::move(newOutlines);
  pieces.clear();
  RebuildShape();
}
void PolygonCollider::SetPoints(Outline points) { SetOutlines({std::move(points)}); }
const Outline& PolygonCollider::Points() const {
  static const Outline none;
  return outlines.empty() ? none : outlines.front();
}
void PolygonCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  if (pieces.empty()) pieces = ConvexPieces(outlines);
  const Affine moved = Shifted(transform, Offset());
  for (const Outline& piece : pieces) shapes.AddPolygon(piece.data(), piece.size(), moved);
}

COMPONENT(EdgeCollider);
void EdgeCollider::Describe(Type<EdgeCollider>& type) {
  type.InheritFrom<Collider>();
  type.AddFields<&EdgeCollider::points>();
}
void EdgeCollider::SetPoints(Outline newPoints) {
  points = std::move(newPoints);
  RebuildShape();
}
void EdgeCollider::Build(const Affine& transform, ShapeMaker& shapes) const {
  const Affine moved = Shifted(transform, Offset());
  for (std::size_t i = 1; i < points.size(); ++i)
    shapes.AddEdge(moved.Point(points[i - 1]), moved.Point(points[i]));
}

}  // namespace quill
