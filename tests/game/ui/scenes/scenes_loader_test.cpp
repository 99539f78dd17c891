#include "game/ui/scenes/scenes_loader.h"

#include "engine/device/device.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/ads/mediation_providers.h"
#include "tests/game/game_test.h"

namespace quill {

class ScenesLoaderTest : public GameTest {
 protected:
  ~ScenesLoaderTest() override {
    AdPlatform::Reset();
    Device::Open(Json::object(), {});
    ScenesLoader::CurrentScene = ScenesLoader::GDPR_Scene_Index;
  }
};

TEST_F(ScenesLoaderTest, AnAdPlaysBetweenTwoScenes) {
  Device::Open({{"ads", {{"lasts", 2}}}}, {});
  PlayerProgress& progress = Add<PlayerProgress>();
  AdsManager& ads = Add<AdsManager>();
  for (Component* each : std::initializer_list<Component*>{&progress, &ads})
    World::KeepAcrossScenes(each->Object());
  progress.Init();
  progress.CompleteLevel(2, 1);
  ads.Init();
  ScenesLoader::CurrentScene = ScenesLoader::Level_Map_Index;
  Play(80);
  ScenesLoader::LoadScene(ScenesLoader::Main_Menu_Index, true);
  Play(1);
  EXPECT_EQ(Scenes::Current(), "AdsScene");
  EXPECT_TRUE(AdPlatform::IsShowing(AdFormat::Interstitial));
  Play(2);
  EXPECT_EQ(Scenes::Current(), "MainMenu");
  EXPECT_EQ(Storage::GetInt("InterAdsWatched"), 1);
}

}  // namespace quill
