#include "game/services/ads/mediation_providers.h"

#include "engine/device/analytics.h"
#include "engine/device/device.h"
#include "engine/time/main_thread.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/reports/qyx_analytics_manager.h"

namespace quill {

namespace {

constexpr double DelayToLoadAdIfFailed = 60;
constexpr double openingSeconds = 0.25;
constexpr double longestOpening = 10;  // seconds; the game is blocked while an ad opens

// Ad unit ids, issued by the network.
const char* AdUnitId(AdFormat format) {
  switch (format) {
    case AdFormat::Rewarded:
      return "5a1f0c3be7d24986";
    case AdFormat::Interstitial:
      return "c07be4a95d1f3826";
    case AdFormat::AppOpen:
      return "8e3d6b21f90ac745";
    case AdFormat::Banner:
      return "27c9f5d08ba1e364";
    case AdFormat::MediumRectangle:
      return "f46a8d1e3c59b702";
  }
  return "";
}

// Runs on the network's thread, so it must not access the game's state.
void LogAdInfoAnalytics(const AdInfo& ad) {
  Analytics::Send("ad_impression", {{"ad_platform", "Quillfire mediation"},
                                    {"ad_source", ad.network},
                                    {"ad_unit_name", ad.unitId},
                                    {"ad_format", ad.format},
                                    {"value", ad.revenue},
                                    {"currency", "USD"}});
}

void ReportRevenue(const AdInfo& ad) {
  LogAdInfoAnalytics(ad);
  MainThread::Queue([revenue = ad.revenue] { AnalyticsEventsManager::ReportAdRevenue(revenue); });
}

}  // namespace

Completion<> InitializeMediation() {
  static std::optional<Completion<>> initialization;
  if (initialization) return *initialization;
  initialization.emplace();
  AdPlatform::SetUserId(QYXAnalyticsManager::GetUserID());
  AdPlatform::Start([started = *initialization](bool success) {
    MainThread::Queue([started, success]() mutable {
      Log::Info("The ad network has started: {}", success);
      started.Complete(true);
    });
  });
  return *initialization;
}

MediationFullScreenAdProvider::MediationFullScreenAdProvider(AdFormat format)
    : format(format), AdId(AdUnitId(format)) {
  const auto queue = [](auto call) { MainThread::Queue(std::move(call)); };
  AdPlatform::Listen(
      format,
      {.loaded = [=, this](const AdInfo&) { queue([this] { OnLoaded(); }); },
       .loadFailed = [=, this](const std::string& error) { queue([=, this] { OnLoadFailed(error); }); },
       .displayed = [=, this](const AdInfo&) { queue([this] { Opened.Raise(); }); },
       .displayFailed = [=, this](const std::string& error) { queue([=, this] { OnDisplayFailed(error); }); },
       .hidden = [=, this](const AdInfo&) { queue([this] { OnHidden(); }); },
       .revenuePaid = ReportRevenue,
       .rewardReceived = [=, this](const AdPrize& prize) { queue([=, this] { OnReward(prize); }); }});
}

bool MediationFullScreenAdProvider::CanShowAd() const { return AdPlatform::IsReady(format, AdId); }

Completion<> MediationFullScreenAdProvider::LoadAd() {
  ++loads;  // cancels a scheduled retry
  loading.Fail("Another load has taken its place");
  loading = {};
  AdPlatform::Load(format, AdId);
  return loading;
}

void MediationFullScreenAdProvider::OnLoaded() {
  AdLoaded.Raise();
  loading.Complete(true);
}

void MediationFullScreenAdProvider::OnLoadFailed(const std::string& error) {
  Log::Warning("No {} ad: {}", ToString(format), error);
  if (LoadsNextAd())
    static_cast<void>(RetryLater(loads));
  else
    loading.Complete(false);
}

Routine MediationFullScreenAdProvider::RetryLater(int loadNumber) {
  co_await RealSeconds(DelayToLoadAdIfFailed);
  if (loadNumber == loads) LoadAd();
}

Completion<> MediationFullScreenAdProvider::ShowAd() {
  if (opened || !CanShowAd()) {  // a second call must not replace the open ad's result
    Completion<> none;
    none.Fail(format == AdFormat::AppOpen ? "Can not show AppOpen Ad" : "Can not show ad");
    return none;
  }
  showing = {};
  opened = true;
  static_cast<void>(Open());
  return showing;
}

Routine MediationFullScreenAdProvider::Open() {
  if (format == AdFormat::Rewarded) {
    Opening.Raise();
    co_await RealSeconds(openingSeconds);
  }
  const Completion<> shown = showing;
  AdPlatform::Show(format, AdId);
  co_await RealSeconds(longestOpening);
  if (shown.HasEnded() || !AdPlatform::CancelShow(format)) co_return;
  showing.Complete(false);
  OnDisplayFailed("The network has not answered");
}

void MediationFullScreenAdProvider::OnReward(const AdPrize& prize) {
  if (showing.HasEnded()) return;
  Rewarded.Raise({prize.label, static_cast<double>(prize.amount)});
  showing.Complete(true);
}

void MediationFullScreenAdProvider::OnHidden() {
  opened = false;
  if (format == AdFormat::Rewarded)
    showing.Fail("The ad was closed before its reward");
  else
    showing.Complete(true);
  if (LoadsNextAd()) LoadAd();
  Closed.Raise();
}

void MediationFullScreenAdProvider::OnDisplayFailed(const std::string& error) {
  opened = false;
  Log::Warning("The {} ad failed to open: {}", ToString(format), error);
  showing.Fail("The ad failed to open: " + error);
  if (LoadsNextAd()) LoadAd();
}

MediationViewAdProvider::MediationViewAdProvider(AdFormat format) : format(format), AdId(AdUnitId(format)) {}

Completion<> MediationViewAdProvider::LoadAd() {
  if (std::exchange(isCreated, true)) return loading;
  AdPlatform::Listen(
      format, {.loaded =
                   [this](const AdInfo&) {
                     MainThread::Queue([this] {
                       isLoaded = true;
                       AdPlatform::StartRefresh(this->format);
                       loading.Complete(true);
                       AdLoaded.Raise();
                     });
                   },
               .loadFailed = [this](const std::string&) { MainThread::Queue([this] { OnLoadFailed(); }); },
               .revenuePaid = ReportRevenue});
  AdPlatform::View view;
  if (format == AdFormat::Banner) {
    view.width = Device::GetFacts().isTablet ? 730 : 325;
    view.height = 50;
  } else {
    view.place = AdPlace::RightCenter;
  }
  AdPlatform::CreateView(format, AdId, view);
  return loading;
}

// After a failure, a banner can still show its last ad, but a medium rectangle isn't shown again until a new
// ad has loaded. The network's own refreshes can fail too; `isRetrying` keeps them from starting several
// series of retries.
void MediationViewAdProvider::OnLoadFailed() {
  isLoaded = isLoaded && format == AdFormat::Banner;
  if (!isLoaded && !std::exchange(isRetrying, true)) static_cast<void>(RetryLater());
}

Routine MediationViewAdProvider::RetryLater() {
  co_await RealSeconds(DelayToLoadAdIfFailed);
  isRetrying = false;
  if (!isLoaded) AdPlatform::Load(format, AdId);
}

void MediationViewAdProvider::Show() {
  if (isLoaded) AdPlatform::ShowView(format);
}

void MediationViewAdProvider::Hide() { AdPlatform::HideView(format); }

}  // namespace quill
