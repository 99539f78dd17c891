#include "game/profile/progress/level_series.h"

#include "tests/game/game_test.h"

namespace quill {

using LevelSeriesTest = GameTest;

TEST_F(LevelSeriesTest, KeepsTheBestResultsOfIslandsAndTower) {
  for (const float success : {0.5f, 0.4f}) LevelSeries::islands.Record(7, success);
  LevelSeries::islands.Record(2, 0.8f);
  LevelSeries::tower.Record(1, 1);
  EXPECT_EQ(Storage::GetFloat("Level7"), 0.5f);
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 7);
  EXPECT_EQ(LevelSeries::islands.Stars(), 1 + 2);
  EXPECT_EQ(LevelSeries::tower.HighestWon(), 1);
  EXPECT_EQ(LevelSeries::tower.Stars(), 3);
}

TEST_F(LevelSeriesTest, InvalidValuesInASaveAreClamped) {
  Storage::SetInt("PassedLevels", 2'000'000'000);
  Storage::SetInt("PrincessLevels", -5);
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 300);
  EXPECT_EQ(LevelSeries::tower.HighestWon(), 0);
}

}  // namespace quill
