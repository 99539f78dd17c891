#include "game/play/enemies/fliers/cruise.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"

namespace quill {

namespace {

constexpr int maxTries = 40;
constexpr double minWay = 0.25;  // shortest flight, as a share of the fly area's diagonal
constexpr double delayError = 0.5;

FlightPath CurveTowardMiddle(Vec2 from, Vec2 to, Vec2 middle) {
  constexpr double lean = 10;
  const auto handle = [middle](Vec2 end) { return end + (middle - end).Normalized() * lean; };
  return {from, handle(from), handle(to), to};
}

}  // namespace

void Cruise::Describe(Type<Cruise>& type) { type.AddFields<&Cruise::flySpeed, &Cruise::flyDelay>(); }

void Cruise::SetFlyArea(const PolygonCollider& area) {
  flyArea.clear();
  for (const Vec2 corner : area.Points()) flyArea.push_back(area.Object().ToWorld(corner));
}

void Cruise::FlyToNextPlace(SceneObject& flier, std::function<void()> arrived) {
  StartAfterRest(Fly(flier, PathToNextPlace(flier, CurveTowardMiddle), 100 / flySpeed).With(Ease::InOutQuad),
                 std::move(arrived));
}

void Cruise::FlyStraightToNextPlace(SceneObject& flier, std::function<void()> arrived) {
  StartAfterRest(Fly(flier, PathToNextPlace(flier), 100 / flySpeed).With(Ease::InOutSine),
                 std::move(arrived));
}

void Cruise::StartAfterRest(Tween tween, std::function<void()> arrived) {
  flight = tween.After(std::max(0.0, Random::Range(flyDelay - delayError, flyDelay + delayError)))
               .Then(std::move(arrived));
}

Tween Cruise::Hop(SceneObject& flier, double seconds) const {
  constexpr Vec2 hop{0, 2};
  const Vec2 from = flier.Position(), to = FlightSpace(flier).HasRoom(from + hop) ? from + hop : from;
  return Tween::Move(flier, to, seconds).With(Ease::InOutSine);
}

Tween Cruise::FlyToMiddle(SceneObject& flier, double seconds) {
  const FlightSpace air(flier);
  const Vec2 middle = air.ClampToView(BoxOf(flyArea).Center());
  const auto path = FindPath(air, FlightPath::Straight(flier.Position(), middle));
  return flight = Fly(flier, path ? *path : PathToNextPlace(flier), seconds).With(Ease::InOutSine);
}

void Cruise::Swoop(SceneObject& flier, Vec2 at) {
  constexpr Vec2 sag{0, -1};
  const Vec2 from = flier.Position();
  const FlightPath loop{from, Lerp(from, at, 0.5) + sag, at, from};
  if (FlightSpace(flier).IsOpen(loop)) flight = Fly(flier, loop, 100 / flySpeed).With(Ease::InOutQuad);
}

Tween Cruise::Fly(SceneObject& flier, const FlightPath& path, double seconds) {
  Tween::KillAll(flier);
  return Tween::Bezier(flier, path.handle1, path.handle2, path.to, seconds);
}

// Returns a path to a random place in the fly area, or else to one near the flier. A flier that is blocked on
// all sides stays in place.
FlightPath Cruise::PathToNextPlace(const SceneObject& flier, PathShape* shape) const {
  constexpr double nearby = 8;
  const FlightSpace air(flier);
  const Rect box = BoxOf(flyArea);
  const Vec2 from = flier.Position(), middle = air.ClampToView(box.Center());
  const double nearest = minWay * box.Size().Length();
  for (int i = 0; i < maxTries; ++i) {
    const Vec2 place{Random::Range(box.min.x, box.max.x), Random::Range(box.min.y, box.max.y)};
    const Vec2 to = air.ClampToView(place);
    if (!Contains(flyArea, place) || Distance(from, to) < nearest) continue;
    if (const auto path = FindPath(air, shape ? shape(from, to, middle) : FlightPath::Straight(from, to)))
      return *path;
  }
  for (int i = 0; i < maxTries; ++i) {
    const Vec2 to = air.ClampToView(from + Random::PointInUnitCircle() * nearby);
    if (air.IsOpen(FlightPath::Straight(from, to))) return FlightPath::Straight(from, to);
  }
  return FlightPath::Straight(from, from);
}

// Returns `wish` if nothing blocks it, or else a path to the same place that is straight or leads around a
// corner.
std::optional<FlightPath> Cruise::FindPath(const FlightSpace& air, const FlightPath& wish) {
  const Vec2 from = wish.from, to = wish.to, above{to.x, from.y}, below{from.x, to.y};
  if (!air.HasRoom(to)) return std::nullopt;
  for (const FlightPath& each : {wish, FlightPath::Straight(from, to), FlightPath{from, above, above, to},
                                 FlightPath{from, below, below, to}})
    if (air.IsOpen(each)) return each;
  return std::nullopt;
}

}  // namespace quill
