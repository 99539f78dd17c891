#include "game/profile/progress/played_level.h"

#include "game/profile/catalogue/remote_data.h"
#include "tests/game/game_test.h"

namespace quill {

using PlayedLevelTest = GameTest;

TEST_F(PlayedLevelTest, LevelNameDeterminesNumberAndSeason) {
  struct Case {
    const char* name;
    int number, season;
    bool isFirstLesson, hasBoss, exists;
  };
  for (const Case& each : {Case{"1", 1, 1, true, false, true},
                           {"51", 51, 2, false, false, true},
                           {"300", 300, 6, false, true, true},
                           {"301", 301, 1, false, false, false},
                           {"0", 0, 1, false, false, true},
                           {"Tower_1", 1, 1, false, false, true},
                           {"Tower_10", 10, 1, false, false, true}}) {
    SCOPED_TRACE(each.name);
    const PlayedLevel played = PlayedLevel::FromName(each.name);
    EXPECT_EQ(played.Name(), each.name);
    EXPECT_EQ(played.number, each.number);
    EXPECT_EQ(played.Season(), each.season);
    EXPECT_EQ(played.IsTutorialLevel(), each.isFirstLesson);
    EXPECT_EQ(played.HasBoss(), each.hasBoss);
    EXPECT_EQ(played.Exists(), each.exists);
  }
}

TEST_F(PlayedLevelTest, LevelsCanBeReplacedRemotely) {
  RemoteData::Levels = {{{"", 1, "7"}, {"", 2, "NoSuchLevel"}}};
  EXPECT_EQ(PlayedLevel{.number = 1}.Name(), "7");
  EXPECT_EQ(PlayedLevel{.number = 2}.Name(), "2");
  EXPECT_EQ((PlayedLevel{.kind = PlayedLevel::Kind::Tower, .number = 1}.Name()), "Tower_1");
  RemoteData::Levels.reset();
}

}  // namespace quill
