#include "game/play/results/won_money.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(WonMoney);

using Events = AnalyticsEventsManager;

namespace {

const LevelReward& Reward() {
  return LevelSeries::Of(PlayedLevel::Current()).RewardOf(PlayedLevel::Current().number);
}

constexpr double goldTime = 1.5, gemsTime = 0.4, consolationTime = 1, moreTime = 0.8;
constexpr double doubleRise = 91, riseTime = 0.3;

}  // namespace

void WonMoney::Describe(Type<WonMoney>& type) {
  using Money = WonMoney;
  type.AddChildReferences<&Money::goldRewardAmount, &Money::gemsParent, &Money::gemsRewardAmount,
                          &Money::chickenBonus, &Money::chickenImage, &Money::increaseCoinBtn,
                          &Money::increaseGemsBtn, &Money::doubleRewardsBtn, &Money::rewardIncreasedPopup,
                          &Money::doubledPopup>();
}

void WonMoney::OnStart() { LevelProgression::OnceInitialized(*this, &WonMoney::Init); }

void WonMoney::Init() {
  increaseCoinBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("<sprite=ui/currency/gold>+{}", Reward().ExtraGold));
  increaseGemsBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("<sprite=ui/currency/gem>+{}", Reward().ExtraGems));
  doubleRewardsBtn->clicked.Add(this, [this] { ReportDoubling(); });
  doubleRewardsBtn->watched.Add(this, &WonMoney::Double);
  doubledPopup->Closing.Add(this, &WonMoney::ShowDoubledReward);
  increaseCoinBtn->clicked.Add(this, [] {
    Events::TutorialMoreCoins();
    Events::MoreCoins();
  });
  increaseCoinBtn->watched.Add(this, [this] { GiveExtraMoney(true); });
  increaseGemsBtn->clicked.Add(this, [] {
    Events::TutorialMoreCrystals();
    Events::MoreCrystals();
  });
  increaseGemsBtn->watched.Add(this, [this] { GiveExtraMoney(false); });
}

// --- Counting

void WonMoney::SetResult(const LevelResult& brought) {
  finalGoldValue = brought.gold;
  finalGemsValue = brought.gems;
  gemsFromPet = brought.gemsFromPet;
  FreezeCounters();
}

void WonMoney::CountUpGold() {
  CountUp(goldRewardAmount, 0, finalGoldValue, goldTime);
  holdOnGoldCounter.Release();
  if (finalGemsValue == 0) holdOnGemsCounter.Release();  // otherwise released by `CountUpGems`
}

void WonMoney::CountUpGems() {
  if (finalGemsValue == 0) return;
  gemsParent->SetActive(true);
  CountUp(gemsRewardAmount, 0, finalGemsValue - gemsFromPet, gemsTime);
  holdOnGemsCounter.Release();
  if (gemsFromPet > 0) Start(ShowChickenBonus());
}

// Adds the gems that the hen has found.
Routine WonMoney::ShowChickenBonus() {
  constexpr double growing = 0.225;
  co_await Seconds(gemsTime + 1);
  chickenImage->sprite = Sprites::Find(PlayerProgress::Instance()->GetPet()->imageRef);
  gemsRewardAmount->SetText(std::to_string(finalGemsValue));
  chickenBonus->SetActive(true);
  chickenBonus->SetLocalScale({});
  co_await Tween::Scale(*chickenBonus, {0.7, 0.7}, growing).With(Ease::OutBack);
  co_await Seconds(1);
  co_await Tween::Scale(*chickenBonus, {}, growing);
}

Routine WonMoney::CountUpConsolation() {
  CountUp(goldRewardAmount, 0, finalGoldValue, consolationTime);
  co_await Seconds(consolationTime + 0.5);
  UnfreezeCounters(true, false);
}

void WonMoney::CountUp(const Ref<Label>& text, int from, int to, double seconds) {
  countingTweens.push_back(Tween::Value(this, from, to, seconds, [text](double amount) {
                             text->SetText(MoneyAnimations::ParseLongToMoney(std::lround(amount)));
                           }).With(Ease::Linear));
}

void WonMoney::SkipAnimations() {
  for (Tween& each : std::exchange(countingTweens, {}))
    if (each.Playing()) each.Complete();
}

// --- The money counters

void WonMoney::FreezeCounters() {
  const MoneyUIManager* bar = MoneyUIManager::Instance();
  if (!bar) return;
  holdOnGoldCounter = bar->gold->isFrozen.Acquire();
  holdOnGemsCounter = bar->gems->isFrozen.Acquire();
}

void WonMoney::PayBonus(int gold, int gems) {
  finalGoldValue += gold;
  finalGemsValue += gems;
  FreezeCounters();
  PlayerProgress::Instance()->Give({.gold = gold, .gems = gems});
}

void WonMoney::UnfreezeCounters(bool isGold, bool isGems) {
  holdOnGoldCounter.Release();
  holdOnGemsCounter.Release();
  MoneyUIManager::AnimateCoins(isGold, isGems, &goldRewardAmount->Object());
}

// --- Bonuses for videos. They are paid as soon as the video has been watched; the popup only shows them.

void WonMoney::OfferDoubling() {
  UIEffects::PanelOpenTransition(doubleRewardsBtn->Object());
  ShowDoublingAmount();
}

// Shows on the button how much gold doubling adds, so that the player can compare this video's reward with
// those of the other videos.
void WonMoney::ShowDoublingAmount() const {
  doubleRewardsBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("{} <sprite=ui/currency/gold>+{}", Localizations::GetTranslation("00DOUBLE", "Double"),
                  MoneyAnimations::ParseLongToMoney(finalGoldValue)));
}

void WonMoney::ReportDoubling() const {
  if (isMoreOffered) {
    Events::DoubleReward2();
    Events::TutorialDoubleReward2();
  } else {
    Events::TutorialDoubleReward1();
    Events::DoubleReward1();
  }
}

void WonMoney::Double() {
  if (!IsDoublingOffered()) return;
  doubleRewardsBtn->Object().SetActive(false);
  PayBonus(finalGoldValue, finalGemsValue);
  doubled.Raise();
  doubledPopup->OpenPopup();
}

void WonMoney::ShowDoubledReward() {
  CountUp(goldRewardAmount, finalGoldValue / 2, finalGoldValue, moreTime);
  if (finalGemsValue > 0) CountUp(gemsRewardAmount, finalGemsValue / 2, finalGemsValue, moreTime);
  UnfreezeCounters(true, finalGemsValue > 0);
}

void WonMoney::OfferMore() {
  isMoreOffered = true;
  if (gemsParent->ActiveSelf()) {
    UIEffects::PanelOpenTransition(increaseGemsBtn->Object());
  } else {
    UiFrame* alone = increaseCoinBtn->Get<UiFrame>();
    alone->SetPosition({0, alone->Position().y});
    alone->SetSize(doubleRewardsBtn->Get<UiFrame>()->Size());
  }
  UIEffects::PanelOpenTransition(increaseCoinBtn->Object());
  SceneObject& doubling = doubleRewardsBtn->Object();
  Tween::MoveLocalY(doubling, doubling.LocalPosition().y + doubleRise, riseTime);
}

void WonMoney::GiveExtraMoney(bool isGold) {
  SceneObject& button = (isGold ? increaseCoinBtn : increaseGemsBtn)->Object();
  if (!button.ActiveSelf()) return;
  button.SetActive(false);
  const int amount = isGold ? Reward().ExtraGold : Reward().ExtraGems;
  const int before = isGold ? finalGoldValue : finalGemsValue;
  isGold ? PayBonus(amount, 0) : PayBonus(0, amount);
  ShowDoublingAmount();
  rewardIncreasedPopup->Closing.Clear();
  rewardIncreasedPopup->Closing.Add(this, [this, isGold, amount, before] {
    CountUp(isGold ? goldRewardAmount : gemsRewardAmount, before, before + amount, moreTime);
    UnfreezeCounters(isGold, !isGold);
  });
  rewardIncreasedPopup->OpenPopup(isGold, amount, true);
}

}  // namespace quill
