#include "game/play/enemies/fliers/cruise.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"

namespace quill {

namespace {

constexpr int mostTries = 40;
constexpr double leastWay = 0.25;  // shortest flight, as a share of the fly area's diagonal
constexpr double delayError = 0.5;

Airway Leaning(Vec2 from, Vec2 to, Vec2 middle) {
  constexpr double lean = 10;
  const auto handle = [middle](Vec2 end) { return end + (middle - end).Normalized() * lean; };
  return {from, handle(from), handle(to), to};
}

}  // namespace

void Cruise::Describe(Type<Cruise>& type) { type.Fields<&Cruise::flySpeed, &Cruise::flyDelay>(); }

void Cruise::SetFlyArea(const PolygonCollider& area) {
  flyArea.clear();
  for (const Vec2 corner : area.Points()) flyArea.push_back(area.Object().ToWorld(corner));
}

void Cruise::FlyOn(SceneObject& flier, std::function<void()> arrived) {
  Leave(Fly(flier, NextWay(flier, Leaning), 100 / flySpeed).With(Ease::InOutQuad), std::move(arrived));
}

void Cruise::DriftOn(SceneObject& flier, std::function<void()> arrived) {
  Leave(Fly(flier, NextWay(flier), 100 / flySpeed).With(Ease::InOutSine), std::move(arrived));
}

void Cruise::Leave(Tween tween, std::function<void()> arrived) {
  flight = tween.After(std::max(0.0, Random::Range(flyDelay - delayError, flyDelay + delayError)))
               .Then(std::move(arrived));
}

Tween Cruise::Hop(SceneObject& flier, double seconds) const {
  constexpr Vec2 hop{0, 2};
  const Vec2 from = flier.Position(), to = Air(flier).HasRoom(from + hop) ? from + hop : from;
  return Tween::Move(flier, to, seconds).With(Ease::InOutSine);
}

Tween Cruise::FlyToMiddle(SceneObject& flier, double seconds) {
  const Air air(flier);
  const Vec2 middle = air.IntoSight(BoxOf(flyArea).Center());
  const auto path = FindWay(air, Airway::Straight(flier.Position(), middle));
  return flight = Fly(flier, path ? *path : NextWay(flier), seconds).With(Ease::InOutSine);
}

void Cruise::Swoop(SceneObject& flier, Vec2 at) {
  constexpr Vec2 sag{0, -1};
  const Vec2 from = flier.Position();
  const Airway loop{from, Lerp(from, at, 0.5) + sag, at, from};
  if (Air(flier).IsOpen(loop)) flight = Fly(flier, loop, 100 / flySpeed).With(Ease::InOutQuad);
}

Tween Cruise::Fly(SceneObject& flier, const Airway& path, double seconds) {
  Tween::KillAll(flier);
  return Tween::Bezier(flier, path.handle1, path.handle2, path.to, seconds);
}

// Returns a way to a random place in the fly area, or else to one nearby. A blocked flier stays in place.
Airway Cruise::NextWay(const SceneObject& flier, Draw* draw) const {
  constexpr double nearby = 8;
  const Air air(flier);
  const Rect box = BoxOf(flyArea);
  const Vec2 from = flier.Position(), middle = air.IntoSight(box.Center());
  const double nearest = leastWay * box.Size().Length();
  for (int i = 0; i < mostTries; ++i) {
    const Vec2 place{Random::Range(box.min.x, box.max.x), Random::Range(box.min.y, box.max.y)};
    const Vec2 to = air.IntoSight(place);
    if (!Contains(flyArea, place) || Distance(from, to) < nearest) continue;
    if (const auto path = FindWay(air, draw ? draw(from, to, middle) : Airway::Straight(from, to)))
      return *path;
  }
  for (int i = 0; i < mostTries; ++i) {
    const Vec2 to = air.IntoSight(from + Random::InsideCircle() * nearby);
    if (air.IsOpen(Airway::Straight(from, to))) return Airway::Straight(from, to);
  }
  return Airway::Straight(from, from);
}

// Returns `wish` if it is free, or else a way to the same place that is straight or leads around a corner.
std::optional<Airway> Cruise::FindWay(const Air& air, const Airway& wish) {
  const Vec2 from = wish.from, to = wish.to, above{to.x, from.y}, below{from.x, to.y};
  if (!air.HasRoom(to)) return std::nullopt;
  for (const Airway& each :
       {wish, Airway::Straight(from, to), Airway{from, above, above, to}, Airway{from, below, below, to}})
    if (air.IsOpen(each)) return each;
  return std::nullopt;
}

}  // namespace quill
