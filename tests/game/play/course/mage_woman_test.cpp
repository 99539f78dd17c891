#include "game/play/course/mage_woman.h"

#include "game/play/course/level_course.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class MageWomanTest : public PlayerTest {};

TEST_F(MageWomanTest, IsFreedByThreeBlastsOnceAndForAll) {
  Played::Begin({.number = 16});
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
    for (int i = 0; i < 3; ++i) cage->Damage({});  // all that one blast does
    EXPECT_EQ(cage->isDead, breaks);
    Run(0.5);
  }
  cage->Object().DestroyNow();
  Storage::SetInt("PassedLevels", 16);
  freeze();
  EXPECT_FALSE(World::Find<MageWoman>());
}

}  // namespace quill
