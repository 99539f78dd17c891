// The next gift of a fixed row, for a video. Afterwards the same window congratulates.
#pragma once

#include "engine/object/one.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class VideoButton;

class AdRewardPopup final : public PopUp, public One<AdRewardPopup> {
 public:
  static void Describe(Type<AdRewardPopup>& type);

  static bool IsRowOn();  // the makers may do without it; then it is always the same gold
  static bool IsOnOffer();
  static AdReward GetAdReward(int rewardIndex);  // the last one repeats

  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

  void OnStart() override;

 private:
  void Show(const AdReward& reward);
  void ShowCloseBtn();
  void OnAdsWatched();

  Ref<Label> title, text, shopInfoText;
  Ref<SceneObject> standartGlow, weaponGlow;
  Ref<Image> newAdsRewardImage;
  Ref<VideoButton> watchAdBtn;
  Ref<Button> okBtn;
};

// Shows on a button what the next gift is.
class NextGift final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
