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
  EXPECT_FALSE(VideoChestPopup::WaitsAfter(10));
  ASSERT_TRUE(VideoChestPopup::WaitsAfter(11));
  popup.OpenAfter(11);
  Play(0.5);
  popup.ClosePopup();
  Play(1);
  EXPECT_FALSE(VideoChestPopup::WaitsAfter(11));
  ASSERT_TRUE(VideoChestPopup::WaitsAfter(15));

  popup.OpenAfter(15);
  for (int i = 0; i < 2; ++i) object.Find("Panel/claimBtn")->Get<VideoButton>()->watched.Raise();
  EXPECT_EQ(player.Gold(), 300);
  EXPECT_EQ(player.Gems(), 5);
}

}  // namespace quill
