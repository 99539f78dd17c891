#include "game/ui/scenes/fade_manager.h"

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/texture.h"
#include "engine/time/clock.h"
#include "engine/time/delays.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "game/services/ads/ads_manager.h"

namespace quill {

COMPONENT(FadeManager);

namespace {

constexpr double marginOfCover = 0.05;  // seconds, so that the last frame of the fade is still drawn
constexpr int longFrames = 5;

}  // namespace

void FadeManager::Describe(Type<FadeManager>& type) { type.AddFields<&FadeManager::loadingScreen>(); }

void FadeManager::OnCreate() {
  World::KeepAcrossScenes(Object());
  loadingScreen->Object().SetActive(false);
}

void FadeManager::FadeIn(std::function<void()> callback, double time) {
  if (Instance())
    Instance()->Start(&FadeManager::Cover, std::move(callback), time);
  else if (callback)
    callback();
}

void FadeManager::FadeOut(double time, std::function<void()> onComplete) {
  if (Instance()) {
    Instance()->Start(&FadeManager::UncoverScene, time, std::move(onComplete));
    return;
  }
  OnFadeOut.Raise();
  if (onComplete) onComplete();
}

void FadeManager::FadeOutDelayed(Component& host, double time, std::function<void()> onComplete) {
  Delays::InvokeAfterFrames(host, longFrames,
                            [time, onComplete = std::move(onComplete)] { FadeOut(time, onComplete); });
}

void FadeManager::Observe(RoutineHandle task) {
  if (Instance()) Instance()->tasks.push_back(task);
}

Routine FadeManager::Cover(std::function<void()> callback, double time) {
  loadingScreen->SetAlpha(0);
  loadingScreen->Object().SetActive(true);
  Tween::Fade(*loadingScreen, 1, time).InRealTime();
  holdsHidingAds = {AdsManager::MrecAdHider().Acquire(), AdsManager::BannerAdHider().Acquire()};
  OnFadeIn.Raise();
  timeStop = Time::Stop();
  co_await RealSeconds(time + marginOfCover);
  Texture::SetLoadsGradually(true);
  if (callback) callback();
}

Routine FadeManager::UncoverScene(double time, std::function<void()> onComplete) {
  while (!tasks.empty()) {
    if (tasks.back().Running())
      co_await NextFrame();
    else
      tasks.pop_back();
  }
  while (Texture::ArePagesStillLoading()) co_await NextFrame();
  Texture::SetLoadsGradually(false);
  Tween::Fade(*loadingScreen, 0, time).InRealTime();
  timeStop.Release();
  co_await RealSeconds(time);
  loadingScreen->Object().SetActive(false);
  holdsHidingAds = {};
  OnFadeOut.Raise();
  if (onComplete) onComplete();
}

}  // namespace quill
