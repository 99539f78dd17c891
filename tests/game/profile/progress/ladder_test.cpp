#include "game/profile/progress/ladder.h"

#include "tests/game/game_test.h"

namespace quill {

using LadderTest = GameTest;

TEST_F(LadderTest, KeepsTheBestResultsOfIslandsAndTower) {
  for (const float success : {0.5f, 0.4f}) Ladder::islands.Record(7, success);
  Ladder::islands.Record(2, 0.8f);
  Ladder::tower.Record(1, 1);
  EXPECT_EQ(Storage::GetFloat("Level7"), 0.5f);
  EXPECT_EQ(Ladder::islands.Won(), 7);
  EXPECT_EQ(Ladder::islands.Stars(), 1 + 2);
  EXPECT_EQ(Ladder::tower.Won(), 1);
  EXPECT_EQ(Ladder::tower.Stars(), 3);
}

TEST_F(LadderTest, InvalidValuesInASaveAreClamped) {
  Storage::SetInt("PassedLevels", 2'000'000'000);
  Storage::SetInt("PrincessLevels", -5);
  EXPECT_EQ(Ladder::islands.Won(), 300);
  EXPECT_EQ(Ladder::tower.Won(), 0);
}

}  // namespace quill
