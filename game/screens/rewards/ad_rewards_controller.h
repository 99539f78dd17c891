// Shows one reward, large, with the offer of twice as much for a video. It is the player's from the first
// moment.
#pragma once

#include <array>
#include <functional>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class CanvasGroup;
class OkPopup;
class RewardContainer;

struct AdReward;

Grant MoneyOf(const AdReward& reward);  // gold or gems

class AdRewardsController final : public Component, public One<AdRewardsController> {
 public:
  static void Describe(Type<AdRewardsController>& type);

  // Where none stands in the scene, it comes now and can be used from the next frame on.
  static void Provide();

  // Gold, gems, or shots for a weapon. The scene's menu is hidden meanwhile, and back at the end.
  void Setup(const Grant& shown, bool allowDouble, std::function<void()> onClose = {},
             std::function<void()> onDouble = {});

  void OnStart() override;

 private:
  std::int64_t ShowReward();
  void Double();
  void CloseMenu();
  std::array<Button*, 3> Buttons() const;

  Ref<CanvasGroup> chestCanvas;
  Ref<Label> title;
  Ref<RewardContainer> reward;
  Ref<VideoButton> x2Btn;
  Ref<Label> x2Value;
  Ref<Image> currencyImage;
  Ref<Button> closeBtn, okBtn;
  Ref<OkPopup> doubledPopup;
  Hold menu;
  bool wasPurseShown = false;  // a level shows none
  Grant grant;
  std::function<void()> onClose, onDouble;
};

}  // namespace quill
