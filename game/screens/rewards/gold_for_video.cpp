#include "game/screens/rewards/gold_for_video.h"

#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(GoldForVideo);

namespace {
constexpr int reward = 200;
}

void GoldForVideo::Describe(Type<GoldForVideo>& type) { type.Parts<&GoldForVideo::amount>(); }

void GoldForVideo::OnStart() {
  button = GetInChildren<VideoButton>(true);
  button->watched.Add(this, &GoldForVideo::Pay);
  UIManager::resetTimer().Add(this, &GoldForVideo::Offer);
  if (!UIManager::IsTimerActive()) Offer();
}

void GoldForVideo::OnFrame() {
  if (!UIManager::IsTimerActive()) return;
  button->SetInteractable(false);
  UIManager::UpdateTimer({amount});
}

void GoldForVideo::Offer() {
  button->SetInteractable(true);
  amount->SetText(std::to_string(reward));
}

void GoldForVideo::Pay() {
  AnalyticsEventsManager::AdsButtonShop();
  UIManager::ActivateAdTimers();
  PlayerProgress::Instance()->Give({.gold = reward});
  if (MoneyUIManager* bar = MoneyUIManager::Instance()) bar->AnimateCoins(true, false);
}

}  // namespace quill
