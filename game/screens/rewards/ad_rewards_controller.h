// Shows a single reward, and offers to double it for a video. The player owns the reward from the start.
#pragma once

#include <functional>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/video_button.h"

namespace quill {

class CanvasGroup;
class OkPopup;
class RewardContainer;

struct AdReward;

Grant MoneyOf(const AdReward& reward);  // the reward must be gold or gems

class AdRewardsController final : public Component, public Singleton<AdRewardsController> {
 public:
  static void Describe(Type<AdRewardsController>& type);

  // Creates the component if the scene has none. It can be used from the next frame on.
  static void CreateIfMissing();

  // Gives the player gold, gems or shots, and shows them. The scene's menu is hidden until the player closes
  // the screen.
  void Setup(const Grant& shown, bool allowDouble, std::function<void()> onClose = {},
             std::function<void()> onDouble = {});

  void OnStart() override;

 private:
  std::int64_t ShowReward();
  void Double();
  void CloseMenu();

  Ref<CanvasGroup> chestCanvas;
  Ref<Label> title;
  Ref<RewardContainer> reward;
  Ref<VideoButton> x2Btn;
  Ref<Label> x2Value;
  Ref<Image> currencyImage;
  Ref<Button> closeBtn, okBtn;
  Ref<OkPopup> doubledPopup;
  ScopedHold menu;
  bool wasMoneyBarShown = false;  // whether the currency bar was visible before; levels hide it
  Grant grant;
  std::function<void()> onClose, onDouble;
};

}  // namespace quill
