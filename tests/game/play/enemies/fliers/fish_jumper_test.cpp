#include "game/play/enemies/fliers/fish_jumper.h"

#include "engine/physics/collider.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class FishJumperTest : public PlayerTest {
 protected:
  FishJumperTest() {
    Add<LevelProgression>().IsInitialized = true;
    fish = Assets::Instantiate("FishJumper"_template, {.position = home});
    Run(0.1);
    LevelEvents::inPosition.Raise();
  }

  const Vec2 home{20, -16};
  Ref<SceneObject> fish;
};

TEST_F(FishJumperTest, EachJumpPassesItsTopAndReturnsHome) {
  const Vec2 top = home + Vec2{-8, 18};
  for (int leap = 0; leap < 2; ++leap) {
    double nearest = 100;
    for (int i = 0; i < 160; ++i) {
      Run(0.02);
      nearest = std::min(nearest, Distance(fish->Position(), top));
    }
    EXPECT_LT(nearest, 0.7);
    for (int i = 0; i < 100 && fish->Position() != home; ++i) Run(0.02);
    EXPECT_EQ(fish->Position(), home);
  }
}

TEST_F(FishJumperTest, TurnsOverSmoothlyInAVerticalLeap) {
  SceneObject& other = *Assets::Instantiate("FishJumper"_template, {.position = home + Vec2{40, 0}});
  other.Find("jumHeight")->SetLocalPosition({0, 18});
  Run(0.1);
  LevelEvents::attackedCastleEvent.Raise();
  Run(0.1);
  for (int i = 0; i < 200; ++i) {
    const double before = other.Angle();
    Run(frame);
    ASSERT_LT(std::abs(SignedAngle(other.Angle() - before)), 20);
  }
}

TEST_F(FishJumperTest, DiesOfAnyHitAndOnDryLand) {
  const Ref<SceneObject> other = Assets::Instantiate("FishJumper"_template, {.position = home + Vec2{40, 0}});
  Run(0.5);
  Strike(*fish, {});
  auto& roof = Add<BoxCollider>();
  roof.Object().SetPosition(home + Vec2{40, 5});
  roof.SetSize({80, 1});
  LevelEvents::attackedCastleEvent.Raise();
  Run(0.1);
  EXPECT_FALSE(fish);
  ASSERT_TRUE(other);
  other->SetPosition(home + Vec2{40, 8});
  Run(6);
  EXPECT_FALSE(other);
}

}  // namespace quill
