#include "game/profile/progress/level_chests_config.h"

#include "game/profile/progress/player_progress.h"
#include "tests/game/game_test.h"

namespace quill {

class VideoChestTest : public GameTest {};

TEST_F(VideoChestTest, ChestIsOpenedOnceEvenAfterARestart) {
  Add<PlayerProgress>().Init();
  LevelChestsConfig::SetOpened(4);
  World::Reset();
  Add<PlayerProgress>().Init();
  EXPECT_FALSE(LevelChestsConfig::FindChestToOpen(4));
}

TEST_F(VideoChestTest, ChestsCanBeConfiguredRemotely) {
  PlayerProgress& player = Add<PlayerProgress>();
  player.Init();
  const std::string helmet = player.armorsManager.ItemById(1)->name;
  RemoteData::RewardedChestsConfig = {{"a", {.Level = 20, .DuplicateToLevels = {35}, .Gold = 100}},
                                      {"b", {.Level = 21, .Items = {helmet}}},
                                      {"c", {.Level = 22, .Gold = 100, .MaxRewardedCount = 3}},
                                      {"d", {.Level = 44, .Gold = 100}}};
  Storage::SetInt("RewardedAdsWatched", 3);
  const auto levels = [] {
    std::vector<int> waiting;
    for (int level = 0; level <= 50; ++level)
      if (LevelChestsConfig::FindVideoChest(level)) waiting.push_back(level);
    return waiting;
  };
  EXPECT_EQ(levels(), (std::vector{20, 21, 22, 35}));  // no chest after level 44, where the tower stands
  Storage::SetInt("RewardedAdsWatched", 4);
  player.Give({.items = {player.armorsManager.ItemById(1)}});
  EXPECT_EQ(levels(), (std::vector{20, 35}));
  RemoteData::RewardedChestsConfig = {{"z", {.Level = 30, .Gold = 1}}, {"a", {.Level = 30, .Gold = 2}}};
  EXPECT_EQ(LevelChestsConfig::FindVideoChest(30)->Gold, 1) << "the chest that is listed first must count";
  RemoteData::RewardedChestsConfig = {};
}

}  // namespace quill
