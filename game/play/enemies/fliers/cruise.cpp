#include "game/play/enemies/fliers/cruise.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"

namespace quill {

namespace {

constexpr int mostTries = 100;
constexpr double leastWay = 0.25;  // of the fly area's diagonal
constexpr double lean = 10;        // of both ends of the curve
constexpr double delayError = 0.5;

}  // namespace

void Cruise::Describe(Type<Cruise>& type) { type.Fields<&Cruise::flySpeed, &Cruise::flyDelay>(); }

void Cruise::SetFlyArea(const PolygonCollider& area) {
  flyArea.clear();
  for (const Vec2 corner : area.Points()) flyArea.push_back(area.Object().ToWorld(corner));
}

void Cruise::FlyOn(SceneObject& flier, std::function<void()> arrived) {
  Tween::KillAll(flier);
  const Vec2 from = flier.Position(), to = NextPlace(from), middle = Middle();
  const auto handle = [middle](Vec2 end) { return end + (middle - end).Normalized() * lean; };
  Leave(Tween::Bezier(flier, handle(from), handle(to), to, 100 / flySpeed).With(Ease::InOutQuad),
        std::move(arrived));
}

void Cruise::DriftOn(SceneObject& flier, std::function<void()> arrived) {
  Tween::KillAll(flier);
  Leave(Tween::Move(flier, NextPlace(flier.Position()), 100 / flySpeed).With(Ease::InOutSine),
        std::move(arrived));
}

void Cruise::Leave(Tween way, std::function<void()> arrived) {
  flight = way.After(std::max(0.0, Random::Range(flyDelay - delayError, flyDelay + delayError)))
               .Then(std::move(arrived));
}

void Cruise::FlyToMiddle(SceneObject& flier, std::function<void()> arrived) {
  constexpr double seconds = 2;
  Tween::KillAll(flier);
  flight =
      Tween::Move(flier, BoxOf(flyArea).Center(), seconds).With(Ease::InOutSine).Then(std::move(arrived));
}

void Cruise::Swoop(SceneObject& flier, Vec2 at) {
  constexpr Vec2 sag{0, -1};
  Tween::KillAll(flier);
  const Vec2 from = flier.Position();
  flight = Tween::Bezier(flier, Lerp(from, at, 0.5) + sag, at, from, 100 / flySpeed).With(Ease::InOutQuad);
}

// The last one tried, where none is both inside and far enough.
Vec2 Cruise::NextPlace(Vec2 from) const {
  const Rect box = BoxOf(flyArea);
  const double nearest = leastWay * (box.max - box.min).Length();
  Vec2 place;
  for (int i = 0; i < mostTries; ++i) {
    place = {Random::Range(box.min.x, box.max.x), Random::Range(box.min.y, box.max.y)};
    if (Contains(flyArea, place) && Distance(from, place) >= nearest) break;
  }
  return place;
}

}  // namespace quill
