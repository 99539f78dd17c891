#include "game/play/course/mage_woman.h"

#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/course/level_course.h"
#include "game/play/level/level_progression.h"
#include "game/play/shots/projectile.h"
#include "game/profile/progress/played_level.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class MageWomanTest : public PlayerTest {};

TEST_F(MageWomanTest, IsFreedByThreeExplosionsAndStaysFree) {
  PlayedLevel::Begin({.number = 16});
  Enter();
  Add<LevelProgression>().Object().Add<LevelCourse>();
  const auto freeze = [] {
    SceneObject& ice = *Assets::Instantiate("FrostCage"_template, {.position = Vec2{10, -10}});
    Run(0.1);
    return Ref(ice.Get<FrostCage>());
  };
  const Ref<FrostCage> cage = freeze();
  EXPECT_TRUE(World::Find<MageWoman>());
  for (const bool breaks : {false, false, true}) {
    for (int i = 0; i < 3; ++i) cage->Damage({});  // several hits by one explosion count as one
    EXPECT_EQ(cage->isDead, breaks);
    Run(0.5);
  }
  cage->Object().DestroyNow();
  Storage::SetInt("PassedLevels", 16);
  freeze();
  EXPECT_FALSE(World::Find<MageWoman>());
}

TEST_F(MageWomanTest, IceIsOnlyRepairedWhileTheCannonExists) {
  PlayedLevel::Begin({.number = 16});
  Enter();
  Add<LevelProgression>().Object().Add<LevelCourse>();
  SceneObject& cannon = *Assets::Instantiate("FrostCannon"_template, {.position = Vec2{20, -10}});
  SceneObject& ice = *Assets::Instantiate("FrostCage"_template, {.position = Vec2{10, -10}});
  Run(0.1);
  const auto looks = [&](const char* name) { return ice.Find(name)->Get<SpriteRenderer>()->color.a > 0; };
  ice.Get<FrostCage>()->Damage({});
  EXPECT_TRUE(looks("Ice/Cracked"));
  Run(0.4);
  cannon.DestroyNow();
  ice.Get<FrostCage>()->Damage({});
  Run(1.5);
  EXPECT_TRUE(looks("Ice/Cracked"));
}

TEST_F(MageWomanTest, SlowBallDoesNotBreakTheCannon) {
  PlayedLevel::Begin({.number = 16});
  Enter();
  for (const double speed : {4.0, 30.0}) {
    const Ref<FrostCannon> cannon =
        Assets::Instantiate("FrostCannon"_template, {.position = Vec2{10, 20}})->Get<FrostCannon>();
    SceneObject& ball =
        *Assets::Instantiate("StoneCannonBall"_template, {.position = Vec2{5, 22}, .active = true});
    ball.Get<Body>()->SetGravityScale(0);
    ball.Get<Projectile>()->Shoot({speed, 0}, 1);
    Run(1.5);
    EXPECT_EQ(cannon != nullptr, speed < 10);
    ball.DestroyNow();
  }
}

}  // namespace quill
