#include "game/screens/rewards/return_reward_popup.h"

#include <fmt/format.h>

#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(ReturnRewardPopup);

void ReturnRewardPopup::Describe(Type<ReturnRewardPopup>& type) {
  using Popup = ReturnRewardPopup;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Popup::goldAmount, &Popup::gemsAmount, &Popup::getRewardBtn,
                          &Popup::doubleRewardBtn>();
}

void ReturnRewardPopup::OnStart() {
  getRewardBtn->clicked.Add(this, [this] { GetReward(false); });
  doubleRewardBtn->watched.Add(this, [this] { GetReward(true); });
}

void ReturnRewardPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  isRewardTaken = false;
  const ChestRewards& range = PlayerProgress::Instance()->rewardsManager.returnReward;
  gold = range.GetRandomGold();
  gems = range.GetRandomGems();
  goldAmount->GetInChildren<Label>()->SetText("+" + MoneyAnimations::ParseLongToMoney(gold));
  gemsAmount->GetInChildren<Label>()->SetText(fmt::format("+{}", gems));
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void ReturnRewardPopup::GetReward(bool isDoubled) {
  if (std::exchange(isRewardTaken, true)) return;
  // Recorded only now, since the game may end before the player takes the reward.
  DailyRewards::hasReceivedReturnReward = true;
  PopUp::ClosePopup();
  const int times = isDoubled ? 2 : 1;
  rewards = {.Gold = {gold * times, gold * times + 1}, .Gems = {gems * times, gems * times + 1}};
  ChestMenuController::Instance()->Setup(ChestType::wooden, rewards, !isDoubled, {});
}

}  // namespace quill
