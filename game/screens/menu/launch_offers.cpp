#include "game/screens/menu/launch_offers.h"

#include "engine/data/random.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/offers/subscription_popup.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/screens/rewards/return_reward_popup.h"
#include "game/services/phone/game_notification_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

COMPONENT(LaunchOffers);

namespace {

constexpr Storage::Flag hasOfferedPack{"2ndStartOfGame"};
constexpr Storage::Number startsSinceOffer{"subsDemoFreq"};  // launches since the last offer
constexpr double firstLook = 0.6;  // seconds, so that the player sees the menu first

// The assault pack comes first, afterwards a random one. Packs with nukes are offered only when all others
// have been sold.
PurchaseType PackToOffer() {
  if (!hasOfferedPack && FindProduct(PurchaseType::AssaultPack)->IsForSale())
    return PurchaseType::AssaultPack;
  for (const PackFamily family : {PackFamily::Standard, PackFamily::Nuke})
    if (const auto packs = PacksForSale(family); !packs.empty()) return RandomValue(packs, Random::cosmetic);
  return PurchaseType::NotDefined;
}

// Returns true if this launch should offer the membership. The remote settings tell how many launches lie
// between two offers.
bool CountLaunch() {
  const auto& settings = RemoteData::SubscriptionSettings;
  if (!SubscriptionsManager::IsForSale() || !settings->StartingDemonstrationEnabled) return false;
  const bool isTime = startsSinceOffer >= settings->StartingDemonstrationFrequency;
  startsSinceOffer = isTime ? 0 : startsSinceOffer + 1;
  return isTime;
}

}  // namespace

void LaunchOffers::OnStart() {
  if (PlayerProgress::Instance()) Start(&LaunchOffers::OpenPopups);
}

// If the player is already leaving the menu, the popups wait for the next visit.
Routine LaunchOffers::OpenPopups() {
  co_await Seconds(firstLook);
  if (SceneMenu::Current()->IsLeavingScene()) co_return;
  const auto reminder = GameNotificationManager::TakeTappedNotification();
  const bool isLaunch = wereShownSinceLaunch.Exists() && !wereShownSinceLaunch;
  if (isLaunch) wereShownSinceLaunch = true;
  if (reminder == NotificationType::ReturnReward) ReturnRewardPopup::Instance()->OpenPopup();
  if (reminder == NotificationType::DailyReward) DailyRewardsPopup::Instance()->OpenPopup();
  if (isLaunch) Start(&LaunchOffers::ShowOffers, reminder == NotificationType::DailyReward);
}

// Opens the daily reward first, then the offers. Nothing opens before the first level has been won.
Routine LaunchOffers::ShowOffers(bool hasSeenCalendar) {
  if (!PlayerProgress::Instance()->TutorialPassed()) co_return;
  // Called before the first popup, so that this start counts even if the player leaves the menu early.
  const bool isTimeForMembership = CountLaunch();
  while (!PopUp::IsNothingOpen()) co_await NextFrame();
  const auto& daily = RemoteData::DailyRewardSettings;
  if (!hasSeenCalendar && daily && daily->StartingDemonstrationEnabled &&
      DailyRewardsPopup::ClaimsToday() < DailyRewardsPopup::claimsPerDay)
    DailyRewardsPopup::Instance()->OpenPopup();

  while (!PopUp::IsNothingOpen()) co_await NextFrame();
  if (const PurchaseType pack = PackToOffer(); pack != PurchaseType::NotDefined)
    Purchases::PackRequested.Raise(pack);
  hasOfferedPack = true;

  while (!PopUp::IsNothingOpen()) co_await NextFrame();
  if (isTimeForMembership && SubscriptionsManager::IsForSale()) {
    AnalyticsEventsManager::OpenVIPDemonstration();
    SubscriptionPopup::Instance()->OpenPopup();
  }
}

}  // namespace quill
