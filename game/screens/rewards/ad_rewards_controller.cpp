#include "game/screens/rewards/ad_rewards_controller.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/reward_container.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/scene_menu.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(AdRewardsController);

namespace {
constexpr double fadeTime = 0.2, closeDelay = 0.5;
}

Grant MoneyOf(const AdReward& reward) {
  return reward.RewardType == RewardType::Gold ? Grant{.gold = reward.Amount} : Grant{.gems = reward.Amount};
}

void AdRewardsController::Describe(Type<AdRewardsController>& type) {
  using Screen = AdRewardsController;
  type.AddChildReferences<&Screen::chestCanvas, &Screen::title, &Screen::reward, &Screen::x2Btn,
                          &Screen::x2Value, &Screen::currencyImage, &Screen::closeBtn, &Screen::okBtn,
                          &Screen::doubledPopup>();
}

void AdRewardsController::OnStart() {
  x2Btn->watched.Add(this, &AdRewardsController::Double);
  closeBtn->clicked.Add(this, &AdRewardsController::CloseMenu);
  okBtn->clicked.Add(this, &AdRewardsController::CloseMenu);
  doubledPopup->Closing.Add(this, [this] { reward->DoubleReward(); });
}

void AdRewardsController::CreateIfMissing() {
  if (!Instance()) Assets::Instantiate("AdRewardMenu"_template);
}

void AdRewardsController::Setup(const Grant& shown, bool allowDouble, std::function<void()> atEnd,
                                std::function<void()> atDoubling) {
  wasMoneyBarShown = !MoneyUIManager::AreCountersHidden();
  MoneyUIManager::ShowButtons(false, false);
  grant = shown;
  PlayerProgress::Instance()->Give(grant);
  onClose = std::move(atEnd);
  onDouble = std::move(atDoubling);

  if (SceneMenu* scene = SceneMenu::Current()) menu = scene->HideMenu();
  chestCanvas->Object().SetActive(true);
  chestCanvas->SetAlpha(1);
  chestCanvas->interactable = true;
  reward->ResetContainer();
  const std::int64_t amount = ShowReward();
  reward->Launch(0);
  Localizations::GetTranslation("00000130", "Get {0}", x2Value.Get(), true, false,
                                MoneyAnimations::ParseLongToMoney(2 * amount));
  for (Button* each : std::initializer_list<Button*>{x2Btn.Get(), closeBtn.Get(), okBtn.Get()})
    each->Object().SetActive(false);
  if (!allowDouble) return UIEffects::PanelOpenTransition(okBtn->Object(), {.independentUpdate = true});
  UIEffects::PanelOpenTransition(x2Btn->Object(), {.independentUpdate = true});
  UIEffects::PanelOpenTransition(closeBtn->Object(), {.delay = closeDelay, .independentUpdate = true});
}

// Shows the reward and returns its amount.
std::int64_t AdRewardsController::ShowReward() {
  if (!grant.shots.empty()) {
    Localizations::GetTranslation("00000115", "Some ammo!", title.Get());
    reward->SetupAmmo(grant.shots[0]);
    currencyImage->sprite = Sprites::Find(grant.shots[0].weapon->projectileImageRef);
    return grant.shots[0].amount;
  }
  const bool isGold = grant.gold > 0;
  isGold ? Localizations::GetTranslation("00000114", "Some gold!", title.Get())
         : Localizations::GetTranslation("00000116", "Some gems!", title.Get());
  const std::int64_t money = isGold ? grant.gold : grant.gems;
  reward->SetupMoney(isGold ? RewardType::Gold : RewardType::Gems, static_cast<int>(money));
  currencyImage->sprite = Sprites::Find(isGold ? "ui/currency/gold" : "ui/currency/gem");
  return money;
}

void AdRewardsController::Double() {
  if (onDouble) onDouble();
  x2Btn->Object().SetActive(false);
  closeBtn->Object().SetActive(false);
  UIEffects::PanelOpenTransition(okBtn->Object(), {.independentUpdate = true});
  PlayerProgress::Instance()->Give(grant);
  doubledPopup->OpenPopup();
}

void AdRewardsController::CloseMenu() {
  // Disabling the buttons themselves would turn them gray while they fade out.
  chestCanvas->interactable = false;
  UIManager::DisableUI();  // a second tap must not buy anything on the screen behind
  Tween::Fade(*chestCanvas, 0, fadeTime).InRealTime().Then([this] {
    chestCanvas->Object().SetActive(false);
    menu.Release();
    MoneyUIManager::ShowButtons(wasMoneyBarShown, false);
    if (onClose) std::exchange(onClose, nullptr)();
  });
}

}  // namespace quill
