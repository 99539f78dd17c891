#include "game/services/ads/ads_manager.h"

#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "game/base/cheats.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/services/ads/dummy_ad_providers.h"
#include "game/services/ads/mediation_providers.h"
#include "game/services/start/remote_config_manager.h"

namespace quill {

namespace {

constexpr int usualInterstitialTimer = 78;  // seconds, unless set by the remote configuration
constexpr int shortestInterstitialTimer = 30;
constexpr double longestPreload = 30;
constexpr double mrecDelay = 0.5;
constexpr double unitsPerInch = 160;

struct State {
  AdsManager::Providers providers;
  RefCountedFlag mrecActivator, mrecHider, bannerActivator, bannerHider;
  Completion<> appOpenInit;
  double lastInterShownAt = 0;
};

State state;

IFullScreenAdProvider& Rewarded() {
  static DummyFullScreenAdProvider skipped(true);
  return Cheats::skipAds ? skipped : *state.providers.rewarded;
}

// Counts this launch of the game, and returns whether it shows an ad. The first ad appears after a configured
// number of launches, later ones at regular intervals.
bool CountLaunch() {
  constexpr Storage::Number starts{"AppOpenAdConfig_GAME_START_COUNT"};
  RemoteConfigManager::FetchAppOpenConfig();
  starts = starts + 1;
  const auto& config = RemoteData::AppOpenAdConfig;
  if (!config || !config->IsEnabled) return false;
  const int sinceFirst = starts - std::max(config->GameStartAmountToEnable, 0);
  return sinceFirst >= 0 && sinceFirst % std::max(config->ShowEachGameStart, 1) == 0;
}

}  // namespace

COMPONENT(AdsManager);

AdsManager::Providers& AdsManager::GetProviders() { return state.providers; }
RefCountedFlag& AdsManager::MrecAdActivator() { return state.mrecActivator; }
RefCountedFlag& AdsManager::MrecAdHider() { return state.mrecHider; }
RefCountedFlag& AdsManager::BannerAdActivator() { return state.bannerActivator; }
RefCountedFlag& AdsManager::BannerAdHider() { return state.bannerHider; }
Completion<> AdsManager::WhenAppOpenInit() { return state.appOpenInit; }

int AdsManager::TimerShowInter() {
  const int wanted = RemoteData::InterAdTime;
  return wanted < shortestInterstitialTimer ? usualInterstitialTimer : wanted;
}

void AdsManager::OnCreate() {
  Providers& ads = state.providers;
  const auto provide = [](auto& place, auto make) {
    if (!place) place = make();
  };
  for (auto [place, format] : {std::pair{&ads.rewarded, AdFormat::Rewarded},
                               {&ads.interstitial, AdFormat::Interstitial},
                               {&ads.appOpen, AdFormat::AppOpen}})
    provide(*place, [format = format] { return std::make_unique<MediationFullScreenAdProvider>(format); });
  for (auto [place, format] :
       {std::pair{&ads.mrec, AdFormat::MediumRectangle}, {&ads.banner, AdFormat::Banner}})
    provide(*place, [format = format] { return std::make_unique<MediationViewAdProvider>(format); });
}

void AdsManager::InitManager() {
  state.providers.rewarded->Rewarded.Add(this,
                                         [](const IFullScreenAdProvider::Reward&) { RewardEarned.Raise(); });
  state.mrecActivator.Changed().Add(this, &AdsManager::UpdateMrec);
  state.mrecHider.Changed().Add(this, &AdsManager::UpdateMrec);
  state.bannerActivator.Changed().Add(this, &AdsManager::UpdateBanner);
  state.bannerHider.Changed().Add(this, &AdsManager::UpdateBanner);
  Start(PreloadAll());
}

void AdsManager::Reset() { state = {}; }

Routine AdsManager::PreloadAll() {
  const bool startsWithAd = CountLaunch();
  // Don't wait for the ad network: without internet it takes long to fail.
  if (!startsWithAd) state.appOpenInit.Complete(true);
  co_await InitializeMediation();
  if (startsWithAd) co_await PreloadAppOpenAd();
  co_await Preload(*state.providers.interstitial);
  co_await Preload(*state.providers.rewarded);
  RemoteConfigManager::FetchMrecAdConfig();
  if (RemoteData::MrecAdConfig && RemoteData::MrecAdConfig->IsEnabled)
    co_await Preload(*state.providers.mrec);
  co_await Preload(*state.providers.banner);
}

// Waits for at most 30 seconds. After that, the ad continues to load in the background.
Routine AdsManager::Preload(IAdProvider& provider) {
  const Completion<> loading = provider.LoadAd();
  const std::function<bool()> isOver = [loading, end = Time::RealNow() + longestPreload] {
    return loading.HasEnded() || Time::RealNow() >= end;
  };
  if (!isOver()) co_await Until(isOver);
}

Routine AdsManager::PreloadAppOpenAd() {
  co_await Preload(*state.providers.appOpen);
  state.appOpenInit.Complete(true);
}

bool AdsManager::CanShowMrec() {
  return state.mrecActivator && !state.mrecHider && state.providers.mrec->CanShowAd() &&
         PurchaiseIAP::IsAdsEnabled();
}

// Hides the rectangular ad at once, but shows it only after a delay, in case it has to be hidden again.
void AdsManager::UpdateMrec() {
  mrecUpdateRoutine.Stop();
  if (CanShowMrec())
    mrecUpdateRoutine = Start(ShowMrecLater());
  else
    state.providers.mrec->Hide();
}

Routine AdsManager::ShowMrecLater() {
  co_await Seconds(mrecDelay);
  CanShowMrec() ? state.providers.mrec->Show() : state.providers.mrec->Hide();
}

void AdsManager::UpdateBanner() {
  const bool shows = state.bannerActivator && !state.bannerHider && state.providers.banner->CanShowAd() &&
                     PurchaiseIAP::IsAdsEnabled();
  shows ? state.providers.banner->Show() : state.providers.banner->Hide();
}

bool AdsManager::CanShowInterAd() const {
  return PurchaiseIAP::IsAdsEnabled() && !Cheats::skipAds && state.providers.interstitial->CanShowAd() &&
         state.lastInterShownAt + TimerShowInter() < Time::Now();
}

Routine AdsManager::ShowInter_time() {
  state.lastInterShownAt = Time::Now();
  PlayerProgress::interstitialAdsWatched = PlayerProgress::interstitialAdsWatched + 1;
  co_await state.providers.interstitial->ShowAd().End();
}

bool AdsManager::IsRewardedVideoReady() const { return Rewarded().CanShowAd(); }

void AdsManager::ShowRewardedVideoWithCallback(std::function<void(bool success)> callback) {
  if (!IsRewardedVideoReady()) return NoAdReady.Raise();
  if (rewardedVideoRoutine.Running()) return;  // a second tap must not cancel the reward for the first
  rewardedVideoRoutine = Start(PlayRewardedVideo(std::move(callback)));
}

Routine AdsManager::PlayRewardedVideo(std::function<void(bool success)> callback) {
  const ScopedHold noRectangle = state.mrecHider.Acquire(), noBanner = state.bannerHider.Acquire();
  const Completion<> show = Rewarded().ShowAd();
  co_await show.End();
  const bool success = !show.HasFailed();
  if (success && !co_await show) {
    NoAdReady.Raise();
    co_return;
  }
  if (success) {
    LevelChestsConfig::CountVideo();
    PlayerProgress::rewardedAdsWatched = PlayerProgress::rewardedAdsWatched + 1;
  }
  if (callback) callback(success);
}

Rect AdsManager::MrecRect() {
  const Vec2 screen = Screen::Size();
  const double width = DpiToPx(300), height = DpiToPx(250);
  const double bottom = (screen.y - height) / 2;
  return {{screen.x - width, bottom}, {screen.x, bottom + height}};
}

int AdsManager::DpiToPx(double dpi) {
  return static_cast<int>(std::nearbyint(dpi * Screen::Dpi() / unitsPerInch));
}
int AdsManager::PxToDpi(double pixels) {
  return static_cast<int>(std::nearbyint(pixels * unitsPerInch / Screen::Dpi()));
}

}  // namespace quill
