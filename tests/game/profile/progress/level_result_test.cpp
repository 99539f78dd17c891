#include "game/profile/progress/level_result.h"

#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "tests/game/game_test.h"

namespace quill {

class LevelResultTest : public GameTest {
 protected:
  LevelResultTest() { Begin(); }

  // The rewards are, in this order: gold, gems, one for each of three stars, and extra gold and gems for a
  // video.
  void Begin() {
    ResetGame();
    player = &Add<PlayerProgress>();
    player->Init();
    player->rewardsManager.levelRewards.assign(51, {100, 2, 10, 20, 3, 500, 7});
    player->rewardsManager.towerLevelRewards = player->rewardsManager.levelRewards;
    player->rewardsManager.loseLevelReward = {0.5, 5};
  }

  PlayerProgress* player = nullptr;
  const PlayedLevel first{.number = 1};
};

TEST_F(LevelResultTest, EachStarPaysOnce) {
  struct Case {
    int before, stars, gold, gems;  // `before`: -1 if the level was never won
  };
  for (const Case& each : {Case{-1, 0, 100, 0},
                           {-1, 1, 110, 0},
                           {-1, 2, 130, 0},
                           {-1, 3, 130, 5},
                           {1, 2, 130, 0},  // the gold for the first star is paid again
                           {2, 2, 100, 0},
                           {2, 3, 100, 5},
                           {3, 3, 100, 0},
                           {3, 0, 100, 0}}) {
    SCOPED_TRACE(fmt::format("{} stars after {}", each.stars, each.before));
    Begin();
    if (each.before >= 0) ApplyWin(first, each.before);
    const std::int64_t gold = player->Gold(), gems = player->Gems();
    const LevelResult result = ApplyWin(first, each.stars);
    EXPECT_EQ(result.starsBefore, std::max(0, each.before));
    EXPECT_EQ(std::pair(result.gold, result.gems), std::pair(each.gold, each.gems));
    EXPECT_EQ(std::pair(player->Gold(), player->Gems()), std::pair(gold + each.gold, gems + each.gems));
  }
}

TEST_F(LevelResultTest, StarsDetermineTheSavedScore) {
  struct Case {
    int stars;
    float least, most;
  };
  for (const Case& each : {Case{0, 0.05f, 0.32f}, {1, 0.38f, 0.65f}, {2, 0.71f, 0.98f}, {3, 1, 1}}) {
    Begin();
    ApplyWin(first, each.stars);
    const float score = Storage::GetFloat("Level1");
    EXPECT_GE(score, each.least - 1e-5f) << each.stars;
    EXPECT_LE(score, each.most + 1e-5f) << each.stars;
    EXPECT_EQ(LevelSeries::islands.Stars(1), each.stars);
    EXPECT_EQ(Storage::GetBool("Star1"), each.stars == 3);
  }
}

TEST_F(LevelResultTest, VictoryLeadsOnToTheNextLevelOrIsland) {
  ApplyWin({.kind = PlayedLevel::Kind::Tower, .number = 50}, 0);
  EXPECT_TRUE(LevelSeries::tower.walksOnAfterWin);
  EXPECT_FALSE(LevelSeries::islands.walksOnAfterWin);
  EXPECT_FALSE(PlayerProgress::HintOpenWorldMap);
  for (const bool isFirstTime : {true, false}) {
    ApplyWin({.number = 50}, 0);
    EXPECT_TRUE(LevelSeries::islands.walksOnAfterWin);
    EXPECT_EQ(PlayerProgress::HintOpenWorldMap, isFirstTime);
    PlayerProgress::HintOpenWorldMap = false;
  }
  ApplyWin({.number = LevelSeries::islands.length}, 0);
  EXPECT_FALSE(PlayerProgress::HintOpenWorldMap) << "no island comes after the last one";
}

TEST_F(LevelResultTest, ChickenFindsOneMoreGemExceptInTheTower) {
  player->Equip(player->petsManager.Find(&Pet::petType, "Chicken"_template), true);
  EXPECT_EQ(ApplyWin(first, 3).gems, 5 + 1);
  EXPECT_EQ(ApplyWin({.kind = PlayedLevel::Kind::Tower, .number = 1}, 3).gems, 5);
}

TEST_F(LevelResultTest, LostLevelGivesAConsolationReward) {
  EXPECT_EQ(PayConsolation(first, 0.5f).gold, 5 + 25);
  EXPECT_EQ(player->Gold(), 30);
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 0);
}

TEST_F(LevelResultTest, TryingOutAWeaponGivesNoReward) {
  const PlayedLevel trial = PlayedLevel::Trial(player->weaponsManager.ItemById(1));
  ApplyWin(trial, 3);
  PayConsolation(trial, 1);
  EXPECT_EQ(player->Gold(), 0);
  EXPECT_EQ(LevelSeries::islands.HighestWon(), 0);
}

}  // namespace quill
