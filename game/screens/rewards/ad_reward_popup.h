// Offers the next gift of a fixed sequence for watching a video, and then congratulates the player.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class VideoButton;

class AdRewardPopup final : public PopUp, public Singleton<AdRewardPopup> {
 public:
  static void Describe(Type<AdRewardPopup>& type);

  // False if the remote settings turn the sequence of gifts off. Every gift is then the same amount of gold.
  static bool IsGiftSequenceEnabled();
  static bool IsGiftAvailable();
  static AdReward GetAdReward(int rewardIndex);  // repeats the last gift after the end of the sequence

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

// Shows the picture of the next gift on a button.
class NextGift final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
