#include "game/play/structures/rope.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/object/template.h"
#include "engine/physics/body.h"
#include "engine/render/line_renderer.h"
#include "engine/render/sorting_group.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(Rope);

namespace {

constexpr double hangTime = 2, fadeTime = 3;  // seconds that a rope with a loose end hangs, then fades
// Share of a blast's radius in which a rope tears; outside, it only sways.
constexpr double tearingShare = 0.5;
constexpr double sway = 25;  // units per second at the center of a blast

std::optional<Vec2> PositionOf(const Ref<SceneObject>& end) {
  return end ? std::optional(end->Position()) : std::nullopt;
}

// Attaches an end to its holder. If the holder has a body, the end stays where it is, otherwise it moves to
// the holder's position.
void Tie(SceneObject& end, SceneObject* holder) {
  if (!holder) return;
  end.SetParent(holder);
  if (!holder->Get<Body>()) end.SetLocalPosition({0, 0});
}

}  // namespace

void Rope::Describe(Type<Rope>& type) {
  type.AddFields<&Rope::tiedAbove, &Rope::tiedBelow>();
  type.AddOptionalChildReferences<&Rope::startPoint, &Rope::endPoint>();
}

void Rope::OnStart() {
  Get<LineRenderer>()->inWorld = true;
  if (strand || !startPoint || !endPoint) return;
  Tie(*startPoint, tiedAbove.Get());
  Tie(*endPoint, tiedBelow.Get());
  const Vec2 from = startPoint->Position(), to = endPoint->Position();
  const double length = Distance(from, to) * (1 + slack);
  strand.emplace(from, to, std::max(3, static_cast<int>(std::lround(2 * length)) + 1), length);
  Register();
}

// Blasts reach a rope only while it is registered. Objects of later stages are disabled and enabled again.
void Rope::OnEnable() {
  if (strand && startPoint && endPoint && !isFading) Register();
}

void Rope::OnPhysicsStep() {
  if (!strand) return;
  strand->start = PositionOf(startPoint);
  strand->end = PositionOf(endPoint);
  if (!strand->start || !strand->end) Disappear();
  strand->Step();
}

void Rope::OnLateFrame() {
  if (!strand) return;
  std::vector<Vec2>& points = Get<LineRenderer>()->points;
  points.clear();
  for (int i = 0; i < strand->Count(); ++i)
    points.push_back(strand->InterpolatedPositionOf(i, Time::StepFraction()));
}

void Rope::OnBlast(Vec2 center, double radius) {
  const Vec2 nearest = strand->PositionOf(strand->NearestPoint(center));
  if (Distance(nearest, center) < radius * tearingShare) Tear(nearest);
  strand->PushAway(center, radius, sway);
}

// A torn rope doesn't tear again: several explosions may hit it within the same step.
void Rope::Tear(Vec2 place) {
  if (!startPoint || !endPoint) return;
  Rope& below = *Instantiate(Object(), {.parent = Object().Parent()}).Get<Rope>();
  below.strand = strand->Cut(strand->NearestPoint(place));
  below.startPoint = nullptr;
  endPoint = nullptr;
  torn.Raise();
}

void Rope::LetGo() { endPoint = nullptr; }

void Rope::HangFreely(const Polyline& shape) {
  strand.emplace(shape);
  SceneObject& holder = *Object().Parent();
  startPoint = SceneObject::Create("Held", &holder);
  startPoint->SetPosition(shape.points.front());
  if (const auto* group = holder.GetInParents<SortingGroup>())
    // In its holder's sorting group, the rope would be drawn in front of the ground.
    Object().SetParent(group->Object().Parent());
  Object().SetActive(true);
}

void Rope::Disappear() {
  if (std::exchange(isFading, true)) return;
  Unregister();
  auto& line = *Get<LineRenderer>();
  Tween::Value(this, 1, 0, fadeTime,
               [&line](double left) { line.SetColor(Color().WithAlpha(static_cast<float>(left))); })
      .After(hangTime)
      .Then([this] { Object().Destroy(); });
}

}  // namespace quill
