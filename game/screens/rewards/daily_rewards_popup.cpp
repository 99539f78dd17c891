#include "game/screens/rewards/daily_rewards_popup.h"

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "engine/ui/image.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/screens/rewards/notification_prompt.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(DailyReward);
COMPONENT(DailyRewardsPopup);

namespace {

using Events = AnalyticsEventsManager;
using namespace DailyRewards;

constexpr int week = 7, chestDay = week - 1;
constexpr double nextScale = 1.1;

int NextDay() { return std::clamp<int>(nextDay, 0, chestDay); }

std::string DayText(int day, int next, int claimed) {
  const int today = next - claimed;
  if (day == today) return Localizations::GetTranslation("00000118", "Today");
  if (day == (today + 1) % week) return Localizations::GetTranslation("00000120", "Tomorrow");
  if (day < next) return Localizations::GetTranslation("00000121", "Claimed");
  return fmt::format(fmt::runtime(Localizations::GetTranslation("00000119", "Day {0}")), day + 1);
}

void SendDailyRewardEvent(int day, bool isFirstToday) {
  (isFirstToday ? Events::DailyRewardReceived : Events::NextDayRewardReceived)();
  if (day == 2) Events::Day3DailyRewardReceived();
  if (day == 4) Events::Day5DailyRewardReceived();
  if (day == chestDay) Events::Day7DailyRewardReceived();
}

}  // namespace

// --- DailyReward

void DailyReward::Describe(Type<DailyReward>& type) {
  using Day = DailyReward;
  type.AddChildReferences<&Day::innerBackground, &Day::background, &Day::done, &Day::quantityText,
                          &Day::dayText>();
}

void DailyReward::ShowAmount(const AdReward& reward) {
  quantityText->SetText("+" + MoneyAnimations::ParseLongToMoney(reward.Amount));
}

void DailyReward::ShowState(bool isDone, bool isNext, const std::string& day) {
  done->SetActive(isDone);
  innerBackground->SetEnabled(isNext);
  background->sprite = Sprites::Find(isNext ? "ui/controls/day-today" : "ui/controls/day");
  Object().SetLocalScale(isNext ? Vec2{nextScale, nextScale} : Vec2{1, 1});
  dayText->SetText(day);
}

// --- DailyRewardsPopup

void DailyRewardsPopup::Describe(Type<DailyRewardsPopup>& type) {
  using Popup = DailyRewardsPopup;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Popup::dailyItems, &Popup::getRewardBtn, &Popup::x2Btn, &Popup::nextDayBtn,
                          &Popup::timer, &Popup::timerText>();
}

int DailyRewardsPopup::Day() { return std::max<int>(allClaims, NextDay()) + 1; }

int DailyRewardsPopup::ClaimsToday() {
  // Compares the exact day. With "today or later", a clock that was once wrong could block rewards for years.
  // Setting the clock back and forth gains the player no more than setting it forward every time.
  const bool isToday = Date::Now().Midnight() == Date::FromShortText(lastClaim.Get());
  return isToday ? std::clamp<int>(claims, 0, claimsPerDay) : 0;
}

void DailyRewardsPopup::OnStart() {
  getRewardBtn->clicked.Add(this, [this] { GetReward(false, true); });
  x2Btn->watched.Add(this, [this] { GetReward(true, false); });
  nextDayBtn->watched.Add(this, [this] { GetReward(false, false); });
  UIManager::newDay.Add(this, [this] {
    if (!isOpen) return;
    ShowDays();
    ShowButtons();
  });
}

void DailyRewardsPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  Events::DailyRewardMenuOpened();
  ShowDays();
  ShowButtons();
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void DailyRewardsPopup::ShowDays() {
  const auto& rewards = PlayerProgress::Instance()->rewardsManager.dailyRewards;
  const int next = NextDay(), claimed = ClaimsToday();
  for (int i = 0; i < static_cast<int>(dailyItems.size()); ++i) {
    if (i < static_cast<int>(rewards.size())) dailyItems[i]->ShowAmount(rewards[i]);
    // On the last day, the first tile already stands for tomorrow.
    const bool isAhead = i >= next || (i == 0 && next == chestDay && claimed == 0);
    dailyItems[i]->ShowState(!isAhead, i == next && claimed < claimsPerDay, DayText(i, next, claimed));
  }
}

void DailyRewardsPopup::ShowButtons() {
  const int claimed = ClaimsToday();
  const auto show = [](SceneObject& object, bool on, double delay) {
    object.SetActive(false);
    if (on) UIEffects::PanelOpenTransition(object, {.delay = delay, .independentUpdate = true});
  };
  show(getRewardBtn->Object(), claimed == 0, 0.2);
  show(x2Btn->Object(), claimed == 0, 0.4);
  show(nextDayBtn->Object(), claimed == 1, 0.2);
  show(*timer, claimed == claimsPerDay, 0.2);
}

void DailyRewardsPopup::OnFrame() {
  if (!isOpen || !timer->ActiveSelf()) return;
  const Date now = Date::Now();
  timerText->SetText(Countdown(now.Midnight() + std::chrono::days(1) - now));
}

// Writes the claimed day and its reward to the disk in one step, so that neither is saved without the other.
void DailyRewardsPopup::GetReward(bool isDoubled, bool allowDouble) {
  const int claimed = ClaimsToday(), day = NextDay();
  if (claimed >= claimsPerDay) return;
  isDoubled ? Events::DailyRewardInstaDoubled() : SendDailyRewardEvent(day, allowDouble);
  const bool isTomorrows = !isDoubled && !allowDouble;
  // A video for tomorrow's reward that began before midnight doesn't count as one of the new day's claims.
  if (!isTomorrows || claimed > 0) {
    claims = claimed + 1;
    lastClaim = Date::Now().ToShortText();
  }
  allClaims = Day();
  nextDay = day == chestDay ? 0 : day + 1;
  PopUp::ClosePopup();

  RewardsManager& rewards = PlayerProgress::Instance()->rewardsManager;
  const auto comeBack = [self = Ref(this)] {
    if (!self) return;
    self->OpenPopup();
    NotificationPrompt::Instance()->AskOnce();
  };
  if (day == chestDay) {
    static ChestRewards doubled;  // static, since the chest screen keeps a reference to it
    if (isDoubled) doubled = rewards.weeklyChest.DoubleContents();
    return ChestMenuController::Instance()->Setup(
        ChestType::wooden, isDoubled ? doubled : rewards.weeklyChest, allowDouble, comeBack);
  }
  AdReward reward = rewards.dailyRewards.at(day);
  if (isDoubled) reward.Amount *= 2;
  AdRewardsController::Instance()->Setup(MoneyOf(reward), allowDouble, comeBack, Events::DailyRewardDoubled);
}

}  // namespace quill
