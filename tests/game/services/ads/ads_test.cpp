#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/render/screen.h"
#include "engine/time/main_thread.h"
#include "engine/ui/label.h"
#include "game/base/open_scene.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/ads/dummy_ad_providers.h"
#include "game/services/ads/inter_ad_controller.h"
#include "game/services/ads/mediation_providers.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class AdsTest : public GameTest {
 protected:
  AdsTest() { Clear(); }
  ~AdsTest() override { Clear(); }
  static void Clear() {
    World::Reset();
    MainThread::Reset();
    AdPlatform::Reset();
    AdsManager::Reset();
    Device::Open(Json::object(), {});
    RemoteData::AppOpenAdConfig.reset();
    RemoteData::LevelsForcingAds.reset();
    Storage::Reset();
    Storage::Init();
  }
};

TEST_F(AdsTest, ARewardedVideoPaysOnlyWhenWatched) {
  struct Case {
    Json ads;
    const char* outcome;
  };
  for (const Case& each : std::vector<Case>{{Json::object(), "reward yes"},
                                            {{{"thread", true}, {"lasts", 1}}, "reward yes"},
                                            {{{"watch", "fails"}}, "no"},
                                            {{{"show", "fails"}}, "no"},
                                            {{{"load", "fails"}}, "none ready"}}) {
    Clear();
    Device::Open({{"ads", each.ads}}, {});
    AdsManager& ads = Add<AdsManager>();
    ads.Init();
    Play(1);
    std::string outcome;
    AdsManager::RewardEarned.Add(&ads, [&] { outcome += "reward "; });
    AdsManager::NoAdReady.Add(&ads, [&] { outcome += "none ready"; });
    ads.ShowRewardedVideoWithCallback([&](bool success) { outcome += success ? "yes" : "no"; });
    if (outcome.empty()) ads.ShowRewardedVideoWithCallback([&](bool) { outcome += "tapped twice"; });
    EXPECT_EQ(static_cast<bool>(AdsManager::MrecAdHider()), ads.IsRewardedVideoReady() || outcome.empty());
    Play(3);
    EXPECT_EQ(outcome, each.outcome) << each.ads;
    EXPECT_EQ(Storage::GetInt("RewardedAdsWatched"), outcome == "reward yes");
    EXPECT_FALSE(AdsManager::MrecAdHider());
  }
}

TEST_F(AdsTest, FailedLoadsAreRetriedEveryMinute) {
  Device::Open({{"ads", {{"load", "fails"}}}}, {});
  MediationFullScreenAdProvider rewarded(AdFormat::Rewarded), appOpen(AdFormat::AppOpen);
  const Completion<> first = rewarded.LoadAd(), atStart = appOpen.LoadAd();
  Play(1);
  EXPECT_FALSE(first.HasEnded());
  EXPECT_TRUE(atStart.HasEnded());
  Device::Open(Json::object(), {});
  Play(58);
  EXPECT_FALSE(rewarded.CanShowAd());
  Play(2);
  EXPECT_TRUE(rewarded.CanShowAd());
  EXPECT_FALSE(appOpen.CanShowAd());
  EXPECT_TRUE(appOpen.ShowAd().HasFailed());
}

TEST_F(AdsTest, SecondRequestToShowAnAdDoesNotCancelTheFirst) {
  MediationFullScreenAdProvider rewarded(AdFormat::Rewarded);
  rewarded.LoadAd();
  Play(1);
  const Completion<> first = rewarded.ShowAd();
  EXPECT_TRUE(rewarded.ShowAd().HasFailed());
  Play(3);
  EXPECT_TRUE(first.HasEnded());
  EXPECT_FALSE(first.HasFailed());
}

// When an ad comes too late, the player may have left the screen, and would watch the ad without a reward.
TEST_F(AdsTest, AdThatTakesTooLongIsCanceled) {
  for (const AdFormat format : {AdFormat::Interstitial, AdFormat::Rewarded}) {
    Clear();
    MediationFullScreenAdProvider ads(format);
    ads.LoadAd();
    Play(1);
    Device::ReplaceSettings("ads", {{"after", 15}});
    const Completion<> lost = ads.ShowAd();
    Play(9);
    EXPECT_FALSE(lost.HasEnded());
    Device::ReplaceSettings("ads", {});
    Play(3);
    EXPECT_TRUE(lost.HasEnded() && !lost.await_resume());
    Play(5);
    EXPECT_FALSE(AdPlatform::IsShowing(format));
    const Completion<> next = ads.ShowAd();
    Play(1);
    EXPECT_TRUE(next.HasEnded() && !next.HasFailed());
  }
}

// The callback reports whether the player watched the whole video. It must not be called if no
// video was shown, because the player would then lose the offer.
TEST_F(AdsTest, PlayerIsToldWhenNoVideoIsAvailable) {
  AdsManager& ads = Add<AdsManager>();
  ads.Init();
  Play(1);
  Device::ReplaceSettings("ads", {{"after", 9999}});
  int told = 0;
  AdsManager::NoAdReady.Add(&ads, [&] { ++told; });
  for (const int expected : {0, 2}) {
    ads.ShowRewardedVideoWithCallback([](bool) { ADD_FAILURE() << "it was never shown"; });
    EXPECT_EQ(told, expected);
    Play(11);
  }
}

TEST_F(AdsTest, TextOfADummyAdFitsOnALargeTablet) {
  const Vec2 before = Screen::Size();
  Screen::SetSize({2277, 1707});
  SceneObject& ads = *Assets::Instantiate("AdsManager"_template);
  AdPlatform::CreateView(AdFormat::MediumRectangle, "", {});
  AdPlatform::ShowView(AdFormat::MediumRectangle);
  Play(0.1);
  EXPECT_TRUE(ads.Find("Boards/Rectangle/Label")->Get<Label>()->Fits());
  Screen::SetSize(before);
}

TEST_F(AdsTest, RectangleAdWaitsUntilNothingCoversIt) {
  auto view = std::make_unique<DummyViewAdProvider>(true);
  const DummyViewAdProvider& mrec = *view;
  AdsManager::GetProviders().mrec = std::move(view);
  AdsManager& ads = Add<AdsManager>();
  ads.Init();
  ScopedHold wish = AdsManager::MrecAdActivator().Acquire();
  Play(0.4);
  EXPECT_FALSE(mrec.IsShown());
  Play(0.2);
  EXPECT_TRUE(mrec.IsShown());
  ScopedHold cover = AdsManager::MrecAdHider().Acquire();
  EXPECT_FALSE(mrec.IsShown());
  cover.Release();
  Play(0.3);
  cover = AdsManager::MrecAdHider().Acquire();
  cover.Release();
  Play(0.4);
  EXPECT_FALSE(mrec.IsShown()) << "covering the ad again must restart the waiting time";
  Play(0.2);
  EXPECT_TRUE(mrec.IsShown());
  Storage::SetBool("status_noads", true);
  wish.Release();
  wish = AdsManager::MrecAdActivator().Acquire();
  Play(1);
  EXPECT_FALSE(mrec.IsShown());
}

TEST_F(AdsTest, AdsBetweenScenesKeepTheirInterval) {
  AdsManager& ads = Add<AdsManager>();
  ads.Init();
  Play(77);
  EXPECT_FALSE(ads.CanShowInterAd());
  Play(2);
  EXPECT_TRUE(ads.CanShowInterAd());
  ads.Start(ads.ShowInter_time());
  Play(5);
  EXPECT_FALSE(ads.CanShowInterAd());
  for (auto [wanted, got] : {std::pair{20, 78}, {30, 30}, {200, 200}}) {
    RemoteData::InterAdTime = wanted;
    EXPECT_EQ(AdsManager::TimerShowInter(), got);
  }
  EXPECT_FALSE(ads.CanShowInterAd());
  Storage::SetBool("status_noads", true);
  Play(130);
  EXPECT_FALSE(ads.CanShowInterAd());
}

TEST_F(AdsTest, AdAppearsOnlyAtTheConfiguredStartsOfTheGame) {
  std::string starts;
  for (int start = 1; start <= 8; ++start) {
    World::Reset();
    AdPlatform::Reset();
    AdsManager::Reset();
    Device::Open({{"ads", {{"after", 0.1}}}}, {});
    RemoteData::AppOpenAdConfig = AppOpenAdConfig{true, 2, 3};
    Add<AdsManager>().Init();
    const bool isWaitedFor = !AdsManager::WhenAppOpenInit().HasEnded();
    Play(0.5);
    EXPECT_TRUE(AdsManager::WhenAppOpenInit().HasEnded());
    const bool hasAd = AdsManager::GetProviders().appOpen->CanShowAd();
    EXPECT_EQ(isWaitedFor, hasAd);
    starts += hasAd ? 'x' : '.';
  }
  EXPECT_EQ(starts, ".x..x..x");
}

TEST_F(AdsTest, NewPlayersSeeNoAdsBetweenScenes) {
  PlayerProgress& progress = Add<PlayerProgress>();
  progress.Init();
  struct Case {
    int completed, level;
    Scene from, to;
    bool allowed;
  };
  const auto check = [&](const Case& each) {
    LevelSeries::islands.SetHighestWon(each.completed);
    LevelSeries::islands.SetLastVisited(each.level);
    EXPECT_EQ(InterAdController::StatusInterstitialByScene(each.from, each.to), each.allowed)
        << each.completed << ": " << each.level << ", " << ToString(each.from) << " to " << ToString(each.to);
  };
  check({0, 1, Scene::Level, Scene::MainMenu, false});
  check({1, 1, Scene::Level, Scene::LevelMap, false});
  check({1, 1, Scene::LevelMap, Scene::MainMenu, true});
  check({2, 2, Scene::Level, Scene::LevelMap, true});
  check({3, 3, Scene::Level, Scene::LevelMap, false});
  check({3, 3, Scene::Shop, Scene::LevelMap, false});
  RemoteData::LevelsForcingAds = LevelsForcingAds{{3}};
  check({3, 3, Scene::Level, Scene::LevelMap, true});
  check({4, 4, Scene::Level, Scene::Level, false});
  check({4, 4, Scene::MainMenu, Scene::LevelMap, false});
  check({4, 4, Scene::LevelMap, Scene::WorldMap, false});
  check({17, 17, Scene::Level, Scene::LevelMap, false});  // no ad, because a pack offer waits on the map
}

}  // namespace
}  // namespace quill
