#include "game/app/init_scene.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/frame.h"
#include "game/base/managers_holder_singleton.h"
#include "game/play/reports/level_reports.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_result.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/menu/launch_offers.h"
#include "game/screens/offers/subscription_popup.h"
#include "game/screens/settings/saved_game.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/consent.h"
#include "game/services/start/remote_config_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(InitScene);

namespace {

constexpr double initialProgress = 10;  // position of the bar until the first service is ready
constexpr double barSpeed = 5;          // per frame
constexpr double full = 100;
constexpr double timeout = 7;  // seconds for the cloud save, and for the store
constexpr double adTimeout = 30;

}  // namespace

void InitScene::Describe(Type<InitScene>& type) {
  type.AddFields<&InitScene::loadingSlider, &InitScene::offer>();
}

void InitScene::OnCreate() { Input::SetMultitouch(false); }

void InitScene::OnStart() {
  SavedGame::StampVersion();
  Start(&InitScene::WaitForCloudSave);
  Start(&InitScene::InitGame);
}

Routine InitScene::WaitForCloudSave() {
  if (Status_Scene::GPGS.IsAllowed()) {
    const Completion<> signIn = PlayCloudDataManager::Init();
    const std::function<bool()> isSettled = [signIn, latest = Time::Now() + timeout] {
      return signIn.HasEnded() || Time::Now() >= latest;
    };
    if (!isSettled()) co_await Until(isSettled);
    if (signIn.HasEnded() && co_await signIn) {
      const Completion<PlayCloudDataManager::LoadedSave> load = PlayCloudDataManager::LoadFromCloud(timeout);
      const PlayCloudDataManager::LoadedSave cloud = co_await load;
      co_await Until(ManagersHolderSingleton::IsLoadComplete);
      SavedGame::ContinueWith(cloud);
    }
  }
  dataReady = true;
}

// Shows a full-screen ad on some launches, before the loading bar moves.
Routine InitScene::ShowAppOpenAd() {
  if (!PurchaiseIAP::IsAdsEnabled()) co_return;
  co_await Until([] { return ManagersHolderSingleton::IsLoadComplete(); });
  if (!AdsManager::Instance()) co_return;
  const std::function<bool()> isSettled = [settled = AdsManager::WhenAppOpenInit(),
                                           latest = Time::RealNow() + adTimeout] {
    return settled.HasEnded() || Time::RealNow() >= latest;
  };
  co_await Until(isSettled);
  IFullScreenAdProvider& ad = *AdsManager::GetProviders().appOpen;
  if (ad.CanShowAd()) co_await ad.ShowAd().End();
}

Routine InitScene::InitGame() {
  co_await ShowAppOpenAd();
  maxLoadingAllowed = initialProgress;
  const double storeMustAnswerBy = Time::Now() + timeout;
  // Managers that failed to start count as loaded.
  const std::function<bool()> services[] = {
      [] { return ManagersHolderSingleton::IsLoadComplete(); },
      [this] { return dataReady; },
      [=] {
        return (Purchases::Instance() && Purchases::Instance()->HasStoreAnswered()) ||
               Time::Now() >= storeMustAnswerBy;
      },
  };
  for (const auto& hasAnswered : services) {
    co_await Until(hasAnswered);
    maxLoadingAllowed += (full - initialProgress) / std::size(services);
  }
  RemoteConfigManager::SetDefaultRCData();
  StartGame();
}

void InitScene::StartGame() {
  PlayCloudDataManager::EndStart();
  if (!PlayerProgress::hasStartedBefore.Exists()) {
    if (SubscriptionsManager::CanShowSubscriptionMenuAtStart()) {
      AnalyticsEventsManager::OpenVIPInitial();
      offer->SetActive(true);
      SubscriptionPopup::Instance()->OpenPopup();
    }
    PlayerProgress::hasStartedBefore = false;
    if (!RemoteData::IntroData || RemoteData::IntroData->PlayIntro)
      return ScenesLoader::LoadSceneAsync(Scene::Intro, false);
    LevelSeries::islands.SetLastVisited(1);
    return ScenesLoader::LoadSceneAsync(Scene::Level, false, PlayedLevel::TutorialLevel());
  }
  if (const auto won = ApplyPendingWin()) LevelReports::SendWinEvents(*won, false);
  LaunchOffers::wereShownSinceLaunch = false;
  PlayerProgress::hasStartedBefore = true;
  ScenesLoader::LoadSceneAsync(Scene::MainMenu, false);
}

void InitScene::OnFrame() {
  const double value = loadingSlider->Value();
  if (value < std::min(full, maxLoadingAllowed))
    loadingSlider->SetValue(value + barSpeed);
  else if (value >= full && ScenesLoader::IsReadyToActivate() && !PopUp::Topmost())
    ScenesLoader::Activate();
}

}  // namespace quill
