#include "game/screens/rewards/gold_for_video.h"

#include "engine/object/fields.h"
#include "game/base/open_scene.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(GoldForVideo);

namespace {
constexpr int reward = 200;
}

void GoldForVideo::Describe(Type<GoldForVideo>& type) {
  type.AddFields<&GoldForVideo::isInGemShop>();
  type.AddChildReferences<&GoldForVideo::amount>();
}

void GoldForVideo::OnStart() {
  AdRewardsController::CreateIfMissing();
  button = GetInChildren<VideoButton>(true);
  button->watched.Add(this, &GoldForVideo::GiveGold);
  UIManager::resetTimer.Add(this, &GoldForVideo::Offer);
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

void GoldForVideo::GiveGold() {
  if (isInGemShop)
    AnalyticsEventsManager::FreeGoldTapped();
  else if (ScenesLoader::CurrentScene == Scene::Shop)
    AnalyticsEventsManager::AdsButtonShop();
  UIManager::ActivateAdTimers();
  std::function<void()> whenDoubled;
  if (isInGemShop) whenDoubled = AnalyticsEventsManager::FreeGoldDoubled;
  AdRewardsController::Instance()->Setup({.gold = reward}, true, {}, whenDoubled);
}

}  // namespace quill
