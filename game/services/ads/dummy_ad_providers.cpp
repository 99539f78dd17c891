#include "game/services/ads/dummy_ad_providers.h"

namespace quill {

namespace {

Completion<> AlreadyCompleted() {
  Completion<> ended;
  ended.Complete(true);
  return ended;
}

}  // namespace

Completion<> DummyFullScreenAdProvider::LoadAd() { return AlreadyCompleted(); }

Completion<> DummyFullScreenAdProvider::ShowAd() {
  Log::Info("Showing a dummy ad");
  if (!isRewarded) return AlreadyCompleted();
  Completion<> showing;
  static_cast<void>(Play(showing));
  return showing;
}

Routine DummyFullScreenAdProvider::Play(Completion<> showing) {
  opened = true;
  Opening.Raise();
  co_await RealSeconds(1);
  Opened.Raise();
  Rewarded.Raise({});
  opened = false;
  Closed.Raise();
  showing.Complete(true);
}

Completion<> DummyViewAdProvider::LoadAd() { return AlreadyCompleted(); }
void DummyViewAdProvider::Show() { isShown = true; }
void DummyViewAdProvider::Hide() { isShown = false; }

}  // namespace quill
