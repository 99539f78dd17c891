// Ads from the ad network (engine/device/ad_platform.h).
#pragma once

#include "engine/device/ad_platform.h"
#include "game/services/ads/ad_provider.h"

namespace quill {

// Starts the ad network at the first call. Completes with true even if the start failed.
Completion<> InitializeMediation();

// Callbacks from the network are queued, so they never run in the middle of another call.
class MediationFullScreenAdProvider final : public IFullScreenAdProvider {
 public:
  explicit MediationFullScreenAdProvider(AdFormat format);

  bool CanShowAd() const override;
  Completion<> LoadAd() override;
  Completion<> ShowAd() override;
  bool AdOpened() const override { return opened; }

 private:
  // App-open ads are loaded once. For all other formats, the next ad is loaded as soon as one is closed.
  bool LoadsNextAd() const { return format != AdFormat::AppOpen; }
  void OnLoaded();
  void OnLoadFailed(const std::string& error);
  void OnHidden();
  void OnDisplayFailed(const std::string& error);
  void OnReward(const AdPrize& prize);
  Routine Open();
  Routine RetryLater(int loadNumber);

  AdFormat format;
  std::string AdId;
  Completion<> loading, showing;
  int loads = 0;
  bool opened = false;  // from `ShowAd` until the ad is closed
};

class MediationViewAdProvider final : public IViewAdProvider {
 public:
  explicit MediationViewAdProvider(AdFormat format);

  bool CanShowAd() const override { return isLoaded; }
  Completion<> LoadAd() override;
  void Show() override;
  void Hide() override;

 private:
  void OnLoadFailed();
  Routine RetryLater();

  AdFormat format;
  std::string AdId;
  Completion<> loading;
  bool isLoaded = false;
  bool isCreated = false;
  bool isRetrying = false;  // a retry is scheduled
};

}  // namespace quill
