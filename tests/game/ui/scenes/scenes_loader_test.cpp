#include "game/ui/scenes/scenes_loader.h"

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/assets/scenes.h"
#include "engine/device/device.h"
#include "engine/time/clock.h"
#include "engine/time/delays.h"
#include "game/base/coroutines_manager.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/ads/mediation_providers.h"
#include "game/ui/scenes/fade_manager.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {

class ScenesLoaderTest : public GameTest {
 protected:
  ~ScenesLoaderTest() override {
    AdPlatform::Reset();
    Device::Open(Json::object(), {});
    ScenesLoader::CurrentScene = Scene::GDPRScene;
  }

  static SceneObject& AddLoadingScreen() { return *Assets::Instantiate("LoadingScreen"_template); }

  // Waits until the scene has opened.
  void Open(Scene scene) {
    for (int i = 0; i < 60 && Scenes::OpenedCount() == opened; ++i) Play(1.0 / 60);
    ASSERT_EQ(ScenesLoader::CurrentScene, scene);
    opened = Scenes::OpenedCount();
  }

  int opened = 0;
};

TEST_F(ScenesLoaderTest, AnAdPlaysBetweenTwoScenes) {
  Device::Open({{"ads", {{"lasts", 2}}}}, {});
  PlayerProgress& progress = Add<PlayerProgress>();
  AdsManager& ads = Add<AdsManager>();
  for (Component* each : std::initializer_list<Component*>{&progress, &ads})
    World::KeepAcrossScenes(each->Object());
  progress.Init();
  LevelSeries::islands.SetHighestWon(2);
  ads.Init();
  ScenesLoader::CurrentScene = Scene::LevelMap;
  Play(80);
  ScenesLoader::LoadScene(Scene::MainMenu, true);
  Play(1);
  EXPECT_EQ(Scenes::Current(), "AdsScene");
  EXPECT_TRUE(AdPlatform::IsShowing(AdFormat::Interstitial));
  Play(2);
  EXPECT_EQ(Scenes::Current(), "MainMenu");
  EXPECT_EQ(Storage::GetInt("InterAdsWatched"), 1);
}

TEST_F(ScenesLoaderTest, LoadingScreenWaitsForObservedTasks) {
  AddLoadingScreen();
  Component& worker = Add<CoroutinesManager>();
  double covered = 0, open = 0;
  FadeManager::FadeIn([&] { covered = Time::RealNow(); }, 0.15);
  Play(1);
  EXPECT_NEAR(covered, 0.2, 0.02);
  EXPECT_TRUE(Time::IsStopped());

  bool ready = false;
  FadeManager::Observe(Delays::Invoke(
      worker, 0.5, [&] { throw std::runtime_error("no weapon"); }, true));
  FadeManager::Observe(Delays::Invoke(
      worker, 0.3, [&] { ready = true; }, true));
  const double start = Time::RealNow();
  FadeManager::FadeOut(0.1, [&] { open = Time::RealNow() - start; });
  Play(1);
  EXPECT_TRUE(ready);
  EXPECT_NEAR(open, 0.6, 0.05);
  EXPECT_FALSE(Time::IsStopped());
}

TEST_F(ScenesLoaderTest, LeavingALevelClearsTheCurrentLevel) {
  AddLoadingScreen();
  ScenesLoader::CurrentScene = Scene::Level;
  PlayedLevel::Begin({.kind = PlayedLevel::Kind::Tower, .number = 3});
  ScenesLoader::LoadScene(Scene::Shop, false);
  ScenesLoader::LoadScene(Scene::WorldMap, false);  // ignored, since a scene is loading already
  Open(Scene::Shop);
  EXPECT_EQ(ScenesLoader::PreviousScene, Scene::LevelMap);
  EXPECT_TRUE(ScenesLoader::IsComingFromLevel);
  EXPECT_EQ(PlayedLevel::Current().number, 0);
  EXPECT_FALSE(PlayedLevel::Current().IsTower());
  Play(1);
  EXPECT_FALSE(ScenesLoader::IsLoading());
  ScenesLoader::LoadScene(ScenesLoader::PreviousScene, false);
  Open(Scene::LevelMap);
  Play(1);
}

TEST_F(ScenesLoaderTest, AMissingOrBrokenSceneEndsInTheMainMenu) {
  const TestFolder folder;
  std::filesystem::create_directory(folder / "scenes");
  AddLoadingScreen();
  for (const char* part : {"templates", "rigs"})
    std::filesystem::copy(
        AssetsFolder() / part, folder / part,
        std::filesystem::copy_options::recursive | std::filesystem::copy_options::skip_existing);
  std::filesystem::copy_file(AssetsFolder() / "scenes/MainMenu.json", folder / "scenes/MainMenu.json",
                             std::filesystem::copy_options::overwrite_existing);
  const auto assets = AssetsFolder();
  SetAssetsFolder(folder);
  ScenesLoader::LoadScene(Scene::Shop, false);
  Open(Scene::MainMenu);
  Play(1);
  EXPECT_FALSE(ScenesLoader::IsLoading());
  EXPECT_FALSE(Time::IsStopped());

  std::ofstream(folder / "scenes/Shop.json") << "{}";  // nothing in it ends the loading screen
  ScenesLoader::LoadScene(Scene::Shop, false);
  Open(Scene::Shop);
  Play(17);
  EXPECT_EQ(ScenesLoader::CurrentScene, Scene::MainMenu);
  EXPECT_FALSE(ScenesLoader::IsLoading());
  SetAssetsFolder(assets);
}

}  // namespace quill
