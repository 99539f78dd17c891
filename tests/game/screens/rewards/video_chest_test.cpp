#include "game/screens/rewards/video_chest_popup.h"

#include "engine/assets/assets.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/video_button.h"
#include "tests/game/game_test.h"

namespace quill {

class VideoChestTest : public GameTest {};

TEST_F(VideoChestTest, WhatWasLeftBehindComesBackOnceAndIsGivenOnce) {
  PlayerProgress& player = Add<PlayerProgress>();
  player.Init();
  SceneObject& object = *Assets::Instantiate("VideoChest", {.parent = Assets::Instantiate("ScreenCanvas")});
  VideoChestPopup& popup = *object.Get<VideoChestPopup>();
  Play(0.1);
  EXPECT_FALSE(LevelChestsConfig::FindVideoChest(10));
  ASSERT_TRUE(LevelChestsConfig::FindVideoChest(11));
  popup.Open(*LevelChestsConfig::FindVideoChest(11), 11);
  Play(0.5);
  popup.ClosePopup();
  Play(1);
  EXPECT_FALSE(LevelChestsConfig::FindVideoChest(11));
  ASSERT_TRUE(LevelChestsConfig::FindVideoChest(15));

  popup.Open(*LevelChestsConfig::FindVideoChest(15), 15);
  for (int i = 0; i < 2; ++i) object.Find("Panel/claimBtn")->Get<VideoButton>()->watched.Raise();
  EXPECT_EQ(player.Gold(), 300);
  EXPECT_EQ(player.Gems(), 5);
}

TEST_F(VideoChestTest, TheMakersMaySendOthers) {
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
  EXPECT_EQ(levels(), (std::vector{20, 21, 22, 35}));  // 44 belongs to the tower
  Storage::SetInt("RewardedAdsWatched", 4);
  player.Give({.items = {player.armorsManager.ItemById(1)}});
  EXPECT_EQ(levels(), (std::vector{20, 35}));
  RemoteData::RewardedChestsConfig = {};
}

}  // namespace quill
