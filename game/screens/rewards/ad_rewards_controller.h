// Shows one reward, large, with the offer of twice as much for a video. It is the player's from the first
// moment.
#pragma once

#include <functional>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class CanvasGroup;
class OkPopup;
class RewardContainer;

class AdRewardsController final : public Component, public One<AdRewardsController> {
 public:
  static void Describe(Type<AdRewardsController>& type);

  // Gold or gems. The scene's menu is hidden meanwhile, and back at the end.
  void Setup(const AdReward& shown, bool allowDouble, std::function<void()> onClose = {},
             std::function<void()> onDouble = {});

  void OnStart() override;

 private:
  void Double();
  void CloseMenu();

  Ref<CanvasGroup> chestCanvas;
  Ref<RewardContainer> reward;
  Ref<VideoButton> x2Btn;
  Ref<Label> x2Value;
  Ref<Image> currencyImage;
  Ref<Button> closeBtn, okBtn;
  Ref<OkPopup> doubledPopup;
  Hold menu;
  Grant grant;
  std::function<void()> onClose, onDouble;
};

}  // namespace quill
