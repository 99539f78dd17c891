// The network's ads.
#pragma once

#include "engine/device/ad_platform.h"
#include "game/services/ads/ad_provider.h"

namespace quill {

// Starts the network, once; the result comes however that went.
Completion<> InitializeMediation();

// The network's answers are queued, so that none comes in the middle of a call.
class MediationFullScreenAdProvider final : public IFullScreenAdProvider {
 public:
  explicit MediationFullScreenAdProvider(AdFormat format);

  bool CanShowAd() const override;
  Completion<> LoadAd() override;
  Completion<> ShowAd() override;
  bool AdOpened() const override { return opened; }

 private:
  // An ad at the start is loaded once; the others are always kept at hand.
  bool KeepsOneReady() const { return format != AdFormat::AppOpen; }
  void OnLoaded();
  void OnLoadFailed(const std::string& error);
  void OnHidden();
  void OnDisplayFailed(const std::string& error);
  void OnReward(const AdPrize& prize);
  Routine Open();
  Routine RetryLater(int load);

  AdFormat format;
  std::string AdId;
  Completion<> loading, showing;
  int loads = 0;
  bool opened = false;  // from when it was asked for until it is gone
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
  bool isRetrying = false;  // a load waits for its minute to pass
};

}  // namespace quill
