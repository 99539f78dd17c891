// All ads of the game: keeps one of each kind at hand, shows those beside the game while somebody wants them
// and nothing covers them, and paces those between two scenes.
#pragma once

#include <functional>
#include <memory>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "game/base/manager.h"
#include "game/services/ads/ad_provider.h"

namespace quill {

class AdsManager final : public Manager, public One<AdsManager> {
 public:
  static inline Event<> RewardEarned;
  // A player asked for a video and there was none.
  static inline Event<> NoAdReady;

  // Tests put dummies here.
  struct Providers {
    std::unique_ptr<IFullScreenAdProvider> rewarded, interstitial, appOpen;
    std::unique_ptr<IViewAdProvider> mrec, banner;
  };
  static Providers& GetProviders();

  // The rectangle and the banner show while somebody holds their activator and nobody their hider.
  static Held& MrecAdActivator();
  static Held& MrecAdHider();
  static Held& BannerAdActivator();
  static Held& BannerAdHider();

  // Ends once it is settled whether this start has an ad of its own.
  static Completion<> WhenAppOpenInit();

  static int TimerShowInter();  // least seconds between two ads, in game time

  bool IsRewardedVideoReady() const;
  // Where none is ready, or none comes, the player is told so, and the callback never comes.
  void ShowRewardedVideoWithCallback(std::function<void(bool success)> callback);

  bool CanShowInterAd() const;
  Routine ShowInter_time();

  static Rect MrecRect();  // in pixels from the lower left corner
  static int DpiToPx(double dpi);
  static int PxToDpi(double pixels);

  static void Reset();  // as at the start of the program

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

  RoutineHandle mrecUpdate, rewardedVideo;
};

}  // namespace quill
