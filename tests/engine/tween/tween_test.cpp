#include "engine/tween/tween.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"

namespace quill {

class Lamp : public Component, public Tintable {
 public:
  Color GetColor() const override { return color; }
  void SetColor(const Color& to) override { color = to; }
  Routine Blink() {
    co_await Tween::Fade(*this, 0, 0.04);
    ++blinks;
    co_await Tween::Fade(*this, 1, 0.04);
    ++blinks;
  }
  Color color;
  int blinks = 0;
};

class Starter : public Component {
 public:
  void OnPhysicsStep() override {
    if (started++ == 50) return SetEnabled(false);
    SceneObject& moved = SceneObject::Create("moved");
    Tween::MoveX(moved, 1, 0.1).Then([this, &moved] { atGoal += moved.Position().x == 1; });
  }
  int started = 0, atGoal = 0;
};

class TweenTest : public testing::Test {
 protected:
  void SetUp() override {
    Time::Reset();
    World::Reset();
    object = &SceneObject::Create("thing");
  }
  void TearDown() override { World::Reset(); }
  static void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds / 0.02); ++i) RunFrame(0.02);
  }
  SceneObject* object;
};

TEST(Easing, GoesFromExactlyZeroToExactlyOneAlongItsCurve) {
  for (const EnumName& each : NamesOf(Ease())) {
    const auto ease = static_cast<Ease>(each.value);
    EXPECT_EQ(Eased(ease, 0), 0) << each.name;
    EXPECT_EQ(Eased(ease, 1), 1) << each.name;
    EXPECT_NEAR(Eased(ease, 1e-7), 0, 0.002) << each.name;
    EXPECT_NEAR(Eased(ease, 1 - 1e-7), 1, 0.002) << each.name;
  }
  EXPECT_DOUBLE_EQ(Eased(Ease::OutQuad, 0.5), 0.75);
  EXPECT_NEAR(Eased(Ease::OutBack, 0.5), 1.0876975, 1e-7);
  EXPECT_NEAR(Eased(Ease::InBack, 0.5), -0.0876975, 1e-7);
  EXPECT_NEAR(Eased(Ease::InOutElastic, 0.5), 0.5, 1e-9);
}

TEST_F(TweenTest, StartsWhereTheObjectIsAfterTheDelayAndEndsExactlyAtTheGoal) {
  int ends = 0;
  Tween::Move(*object, {0.1, 0.7}, 0.2).After(0.1).Then([&] { ++ends; });
  Run(0.06);
  object->SetPosition({5, 5});
  Run(0.04);
  EXPECT_EQ(object->Position(), Vec2(5, 5));
  Run(0.14);
  EXPECT_GT(object->Position().x, 0.1);
  EXPECT_EQ(ends, 0);
  Run(0.08);
  EXPECT_EQ(object->Position(), Vec2(0.1, 0.7));
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(Scheduler::Count(), 0);
}

// Rounding may put the time of the physics step slightly ahead of the frame's.
TEST_F(TweenTest, ReachesItsEndWhicheverPhysicsStepStartsIt) {
  object->Add<Starter>();
  for (int i = 0; i < 90; ++i) RunFrame(1.0 / 60);
  EXPECT_EQ(object->Get<Starter>()->atGoal, 50);
}

TEST_F(TweenTest, TurnsTheShorterWay) {
  object->SetAngle(350);
  Tween::Turn(*object, 20, 0.2).With(Ease::Linear);
  Run(0.12);
  EXPECT_NEAR(SignedAngle(object->Angle()), 5, 3.1);
  Run(0.2);
  EXPECT_DOUBLE_EQ(object->Angle(), 20);
}

TEST_F(TweenTest, LoopsBackAndForth) {
  std::vector<double> shown;
  Tween::Value(object, 0, 1, 0.04, [&](double value) { shown.push_back(value); })
      .With(Ease::Linear)
      .BackAndForth(2);
  Run(0.2);
  ASSERT_GE(shown.size(), 4u);
  EXPECT_NEAR(*std::max_element(shown.begin(), shown.end()), 1, 1e-9);
  EXPECT_EQ(shown.back(), 0);
}

TEST_F(TweenTest, CompleteAppliesEndAndCallbackOnce) {
  int ends = 0;
  Tween tween = Tween::MoveX(*object, 4, 0.1).After(0.1).Then([&] { ++ends; });
  Run(0.08);
  EXPECT_EQ(object->Position().x, 0);
  for (int i = 0; i < 2; ++i) tween.Complete();
  EXPECT_EQ(object->Position().x, 4);
  EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, EndsWithItsTargetOrWhenKilled) {
  int steps = 0;
  SceneObject& other = SceneObject::Create("other");
  Tween::Value(&other, 0, 1, 1, [&](double) { ++steps; });
  Lamp& lamp = object->Add<Lamp>();
  Tween::Fade(lamp, 0, 1);
  const Tween waiting = Tween::MoveX(other, 1, 1).TiedTo(*object, WhenInactive::Waits);
  Run(0.06);
  other.DestroyNow();
  Tween::KillAll(*object);
  const float alpha = lamp.Alpha();
  const int before = steps;
  Run(0.1);
  EXPECT_EQ(steps, before);
  EXPECT_EQ(lamp.Alpha(), alpha);
  EXPECT_FALSE(waiting.Playing());
  EXPECT_EQ(Scheduler::Count(), 0);
}

TEST_F(TweenTest, InactiveObjectPausesOrEndsATweenAsConfigured) {
  SceneObject& other = SceneObject::Create("other");
  const Tween waits = Tween::MoveX(other, 1, 0.1).TiedTo(*object, WhenInactive::Waits);
  const Tween ends = Tween::MoveY(other, 1, 0.1).TiedTo(*object, WhenInactive::Ends);
  Run(0.04);
  object->SetActive(false);
  Run(0.2);
  object->SetActive(true);
  EXPECT_LT(other.Position().x, 1);
  Run(0.12);
  EXPECT_EQ(other.Position().x, 1);
  EXPECT_LT(other.Position().y, 1);
}

TEST_F(TweenTest, RealTimeTweenRunsWhileTheGameIsPaused) {
  const ScopedHold pause = Time::Stop();
  Tween::MoveX(*object, 1, 0.1);
  Tween::MoveY(*object, 1, 0.1).InRealTime();
  Run(0.2);
  EXPECT_EQ(object->Position(), Vec2(0, 1));
}

TEST_F(TweenTest, RoutineCanAwaitATween) {
  Lamp& lamp = object->Add<Lamp>();
  lamp.Start(&Lamp::Blink);
  Run(0.02);
  EXPECT_EQ(lamp.blinks, 0);
  Run(0.2);
  EXPECT_EQ(lamp.blinks, 2);
  EXPECT_EQ(lamp.color, Color());
}

TEST_F(TweenTest, SequencePlaysInOrderAndRepeats) {
  std::vector<double> places;
  const auto note = [&] { places.push_back(object->Position().x); };
  Sequence(object)
      .Append(Tween::MoveX(*object, 2, 0.1))
      .Call(note)
      .Wait(0.1)
      .Append(Tween::MoveX(*object, 5, 0.1))
      .Call(note)
      .Repeat(2);
  Run(0.16);
  EXPECT_EQ(places, (std::vector<double>{2}));
  Run(0.5);
  EXPECT_EQ(places, (std::vector<double>{2, 5, 2, 5}));
}

TEST_F(TweenTest, ShakeReturnsTheObjectToItsPosition) {
  object->SetPosition({1, 2});
  Tween::ShakePosition(*object, 0.4, {.strength = {0.5, 0.2}, .vibrations = 20});
  Tween::MoveX(*object, 3, 0.2);
  double farthest = 0;
  for (int i = 0; i < 25; ++i) {
    Run(0.02);
    farthest = std::max(farthest, std::abs(object->Position().y - 2));
  }
  EXPECT_GT(farthest, 0.02);
  EXPECT_LE(farthest, 0.2);
  EXPECT_NEAR(object->Position().y, 2, 1e-12);

  Tween killed = Tween::ShakeAngle(*object, 1, {.strength = {30, 0}});
  Run(0.1);
  killed.Kill();
  EXPECT_NEAR(SignedAngle(object->Angle()), 0, 1e-9);
}

TEST_F(TweenTest, HopsAsOftenAndAsHighAsRequested) {
  Tween::HopLocal(*object, {4, 0}, 2, 2, 0.4);
  Run(0.12);
  EXPECT_NEAR(object->LocalPosition().y, 2, 0.1);
  Run(0.1);
  EXPECT_NEAR(object->LocalPosition().y, 0, 0.9);
  Run(0.2);
  EXPECT_EQ(object->LocalPosition(), Vec2(4, 0));
}

TEST_F(TweenTest, PathsPassAllPointsAtAnEvenPace) {
  const std::vector<Vec2> points{{4, 0}, {4, 4}, {0, 4}};
  Tween path = Tween::Path(*object, points, 0, Tween::Facing::Ahead).AtSpeed(10).With(Ease::Linear);
  Vec2 before = object->Position();
  double nearest = 9;
  int frames = 0;
  while (path.Playing() && ++frames < 200) {
    Run(0.02);
    const double step = Distance(before, object->Position());
    if (frames > 1 && path.Playing()) {
      EXPECT_NEAR(step, 0.2, 0.01);
    }
    before = object->Position();
    nearest = std::min(nearest, Distance(before, {4, 4}));
  }
  EXPECT_LT(nearest, 0.11);
  EXPECT_EQ(object->Position(), Vec2(0, 4));
  EXPECT_NEAR(object->Angle(), 180, 40);
}

}  // namespace quill
