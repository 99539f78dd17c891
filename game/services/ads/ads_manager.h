// Manages all ads: preloads one of each kind, shows banners while they are wanted and not covered, and limits
// how often interstitials appear.
#pragma once

#include <functional>
#include <memory>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "game/base/manager.h"
#include "game/services/ads/ad_provider.h"

namespace quill {

class AdsManager final : public Manager, public Singleton<AdsManager> {
 public:
  static inline Event<> RewardEarned;
  // The player asked for a video, but none was available.
  static inline Event<> NoAdReady;

  // The sources of all ads. Tests replace them with dummies.
  struct Providers {
    std::unique_ptr<IFullScreenAdProvider> rewarded, interstitial, appOpen;
    std::unique_ptr<IViewAdProvider> mrec, banner;
  };
  static Providers& GetProviders();

  // The rectangle (MREC) and the banner are visible while their activator is held and their hider isn't.
  static RefCountedFlag& MrecAdActivator();
  static RefCountedFlag& MrecAdHider();
  static RefCountedFlag& BannerAdActivator();
  static RefCountedFlag& BannerAdHider();

  // Completes when the app-open ad is loaded, or when it is clear that this launch shows none.
  static Completion<> WhenAppOpenInit();

  static int TimerShowInter();  // minimum seconds of game time between two interstitials

  bool IsRewardedVideoReady() const;
  // If no video is available, or it doesn't open, raises `NoAdReady` and never calls `callback`.
  void ShowRewardedVideoWithCallback(std::function<void(bool success)> callback);

  bool CanShowInterAd() const;
  Routine ShowInter_time();

  static Rect MrecRect();  // in pixels from the lower left corner
  static int DpiToPx(double dpi);
  static int PxToDpi(double pixels);

  static void Reset();  // resets everything, as if the game had just started

  void OnCreate() override;

 protected:
  void InitManager() override;

 private:
  Routine PreloadAll();
  Routine Preload(IAdProvider& provider);
  Routine PreloadAppOpenAd();
  Routine PlayRewardedVideo(std::function<void(bool success)> callback);
  Routine ShowMrecLater();
  static bool CanShowMrec();
  void UpdateMrec();
  void UpdateBanner();

  RoutineHandle mrecUpdateRoutine, rewardedVideoRoutine;
};

}  // namespace quill
