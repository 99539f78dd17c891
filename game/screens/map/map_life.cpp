#include "game/screens/map/map_life.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(MapLife);

namespace {

struct Habit {
  std::string_view ending;  // suffix of the sprite's name
  MapMotion motion;
  Vec2 way;
  double seconds;
};

constexpr std::array habits{
    Habit{"-sails", MapMotion::Turns, {}, 24},          Habit{"-swimmer", MapMotion::Swims, {-150, 0}, 8},
    Habit{"-fog", MapMotion::Drifts, {-120, 0}, 11},    Habit{"-whirl", MapMotion::Drifts, {0, 8}, 2.4},
    Habit{"-smoke", MapMotion::Rises, {30, 130}, 5},    Habit{"-bubbles", MapMotion::Rises, {0, 110}, 4},
    Habit{"-palm", MapMotion::Sways, {1.6, 0}, 2.6},    Habit{"-palm-low", MapMotion::Sways, {2, 0}, 2.3},
    Habit{"-tree", MapMotion::Sways, {0.9, 0}, 3.1},    Habit{"-chilli", MapMotion::Sways, {1.8, 0}, 2.2},
    Habit{"-kelp", MapMotion::Sways, {3, 0}, 2.8},      Habit{"-fan", MapMotion::Sways, {2, 0}, 3.2},
    Habit{"-airship", MapMotion::Sways, {2.5, 0}, 3.6}, Habit{"-pudding", MapMotion::Sways, {1.8, 0}, 0.7},
};

}  // namespace

void MapLife::Describe(Type<MapLife>& type) {
  type.AddFields<&MapLife::motion, &MapLife::way, &MapLife::seconds>();
}

Json MapLife::MotionSettingsFor(std::string_view sprite) {
  for (const Habit& each : habits)
    if (sprite.ends_with(each.ending))
      return {
          {"motion", ToString(each.motion)}, {"way", {each.way.x, each.way.y}}, {"seconds", each.seconds}};
  return {};
}

void MapLife::OnStart() {
  SceneObject& object = Object();
  switch (motion) {
    case MapMotion::Turns:
      Tween::TurnBy(object, -360, seconds).With(Ease::Linear).Repeat();
      break;
    case MapMotion::Drifts:
      Tween::MoveLocal(object, object.LocalPosition() + way, seconds).With(Ease::InOutSine).BackAndForth();
      break;
    case MapMotion::Sways:
      object.SetLocalAngle(-way.x);
      Tween::TurnBy(object, 2 * way.x, seconds)
          .With(Ease::InOutSine)
          .After(Random::cosmetic.Range(0.0, seconds))
          .BackAndForth();
      break;
    case MapMotion::Flaps: {
      constexpr double folded = 0.3;
      const Vec2 size = object.LocalScale();
      Tween::Scale(object, {size.x, size.y * folded}, seconds).With(Ease::InOutSine).BackAndForth();
      break;
    }
    case MapMotion::Swims:
      Start(&MapLife::Swim);
      break;
    case MapMotion::Rises:
      RiseLikeSmoke();
      break;
  }
}

// Moves back and forth, facing the direction of movement.
Routine MapLife::Swim() {
  constexpr double pause = 2;
  const Vec2 size = Object().LocalScale();
  for (double side = 1;; side = -side) {
    Object().SetLocalScale({side * size.x, size.y});
    co_await Tween::MoveLocal(Object(), Object().LocalPosition() + way * side, seconds).With(Ease::InOutSine);
    co_await Seconds(pause);
  }
}

// Moves and grows while fading in and out, then starts over.
void MapLife::RiseLikeSmoke() {
  const auto step = [this, from = Object().LocalPosition(), size = Object().LocalScale()](double share) {
    Object().SetLocalPosition(from + way * share);
    Object().SetLocalScale(size * Lerp(0.6, 1.2, share));
    Get<Image>()->SetAlpha(static_cast<float>(std::sin(share * std::numbers::pi)));
  };
  step(0);
  Tween::Steps(this, seconds, step).With(Ease::Linear).After(Random::cosmetic.Range(0.0, seconds)).Repeat();
}

}  // namespace quill
