// Ads that only pretend, for runs without the network.
#pragma once

#include "game/services/ads/ad_provider.h"

namespace quill {

// A rewarded one takes a second and always pays.
class DummyFullScreenAdProvider final : public IFullScreenAdProvider {
 public:
  explicit DummyFullScreenAdProvider(bool isRewarded = false) : isRewarded(isRewarded) {}

  static inline bool S_CanShowAd = true;  // whether a rewarded one seems to be there

  bool CanShowAd() const override { return !isRewarded || S_CanShowAd; }
  Completion<> LoadAd() override;
  Completion<> ShowAd() override;
  bool AdOpened() const override { return opened; }

 private:
  Routine Play(Completion<> showing);

  bool isRewarded;
  bool opened = false;
};

class DummyViewAdProvider final : public IViewAdProvider {
 public:
  explicit DummyViewAdProvider(bool canShow) : canShow(canShow) {}

  bool CanShowAd() const override { return canShow; }
  Completion<> LoadAd() override;
  void Show() override;
  void Hide() override;
  bool IsShown() const { return isShown; }

 private:
  bool canShow;
  bool isShown = false;
};

}  // namespace quill
