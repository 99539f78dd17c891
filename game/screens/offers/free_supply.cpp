#include "game/screens/offers/free_supply.h"

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(FreeSupply);

namespace {

constexpr Storage::Text lastTaken{"FreeSupplyTime"};
constexpr Storage::Number nextSupply{"AdReward"};

// They come round and round. A save from outside may tell any number.
int NextSupply() {
  const int all = static_cast<int>(PlayerProgress::Instance()->rewardsManager.supplyRewards.size());
  return std::clamp<int>(nextSupply, 0, all - 1);
}

const AdReward& Supply() { return PlayerProgress::Instance()->rewardsManager.supplyRewards.at(NextSupply()); }

}  // namespace

void FreeSupply::Describe(Type<FreeSupply>& type) {
  type.Parts<&FreeSupply::image, &FreeSupply::quantity, &FreeSupply::freeBtn, &FreeSupply::videoBtn>();
}

void FreeSupply::OnStart() {
  if (!PlayerProgress::Instance()) return;  // the scene is only being pictured
  freeBtn->clicked.Add(this, [this] {
    AnalyticsEventsManager::Supplies1Tapped();
    Take();
  });
  videoBtn->watched.Add(this, [this] {
    UIManager::ActivateAdTimers();
    Take();
  });
  UIManager::resetTimer().Add(this, &FreeSupply::Refresh);
  Refresh();
}

bool FreeSupply::IsFree() { return Date::FromShortText(lastTaken.Get()) != Date::Now().Midnight(); }

void FreeSupply::OnFrame() {
  const bool waits = !freeBtn->Object().ActiveSelf() && UIManager::IsTimerActive();
  videoBtn->SetInteractable(!waits);
  if (waits) UIManager::UpdateTimer({quantity});
}

void FreeSupply::Refresh() {
  const AdReward& supply = Supply();
  image->sprite =
      Sprites::Find(supply.RewardType == RewardType::Gold ? "ui/currency/gold-1" : "ui/currency/gem-1");
  quantity->SetText(std::to_string(supply.Amount));
  freeBtn->Object().SetActive(IsFree());
  videoBtn->Object().SetActive(!IsFree());
}

// Saved together with what it gives.
void FreeSupply::Take() {
  const AdReward taken = Supply();
  std::function<void()> whenDoubled;
  if (IsFree()) whenDoubled = AnalyticsEventsManager::Supplies1Doubled;
  lastTaken = Date::Now().ToShortText();
  SwitchSupply();
  AdRewardsController::Instance()->Setup(taken, true, {}, whenDoubled);
}

void FreeSupply::SwitchSupply() {
  const int all = static_cast<int>(PlayerProgress::Instance()->rewardsManager.supplyRewards.size());
  nextSupply = (NextSupply() + 1) % all;
  Refresh();
}

}  // namespace quill
