// Fake ads for tests and debugging.
#pragma once

#include "game/services/ads/ad_provider.h"

namespace quill {

// A rewarded video takes one second and always pays. Other ads end at once.
class DummyFullScreenAdProvider final : public IFullScreenAdProvider {
 public:
  explicit DummyFullScreenAdProvider(bool isRewarded = false) : isRewarded(isRewarded) {}

  static inline bool S_CanShowAd = true;  // whether rewarded videos are available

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
