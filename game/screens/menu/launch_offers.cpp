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

constexpr Storage::Flag secondStart{"2ndStartOfGame"};
constexpr Storage::Number startsSinceOffer{"subsDemoFreq"};  // of the membership
constexpr double firstLook = 0.6;                            // at the menu itself

// The first time the most telling one, later any. Those with nukes wait until all others are sold.
PurchaseType PackToOffer() {
  if (!secondStart && FindProduct(PurchaseType::AssaultPack)->IsOnOffer()) return PurchaseType::AssaultPack;
  for (const PackFamily family : {PackFamily::Standard, PackFamily::Nuke})
    if (const auto packs = PacksOnOffer(family); !packs.empty()) return RandomValue(packs, Random::looks);
  return PurchaseType::NotDefined;
}

// At every so many starts.
bool IsTimeForMembership() {
  const auto& settings = RemoteData::SubscriptionSettings;
  if (!SubscriptionsManager::IsOnOffer() || !settings->StartingDemonstrationEnabled) return false;
  const bool isTime = startsSinceOffer >= settings->StartingDemonstrationFrequency;
  startsSinceOffer = isTime ? 0 : startsSinceOffer + 1;
  return isTime;
}

}  // namespace

void LaunchOffers::OnStart() {
  if (PlayerProgress::Instance()) Start(&LaunchOffers::Greet);
}

// Whoever is off already is greeted at his next visit.
Routine LaunchOffers::Greet() {
  co_await Seconds(firstLook);
  if (SceneMenu::Current()->IsBeingLeft()) co_return;
  const auto reminder = GameNotificationManager::TakeTapped();
  const bool isLaunch = areShown.Exists() && !areShown;
  if (isLaunch) areShown = true;
  if (reminder == NotificationType::ReturnReward) ReturnRewardPopup::Instance()->OpenPopup();
  if (reminder == NotificationType::DailyReward) DailyRewardsPopup::Instance()->OpenPopup();
  if (isLaunch) Start(&LaunchOffers::ShowOffers, reminder == NotificationType::DailyReward);
}

// A present first. Nobody sells anything before the first victory.
Routine LaunchOffers::ShowOffers(bool hasSeenCalendar) {
  if (!PlayerProgress::Instance()->TutorialPassed()) co_return;
  const bool isTimeForMembership = IsTimeForMembership();  // whoever hurries on has started the game, too
  while (!PopUp::IsNothingOpen()) co_await NextFrame();
  const auto& daily = RemoteData::DailyRewardSettings;
  if (!hasSeenCalendar && daily && daily->StartingDemonstrationEnabled &&
      DailyRewardsPopup::ClaimsToday() < DailyRewardsPopup::claimsADay)
    DailyRewardsPopup::Instance()->OpenPopup();

  while (!PopUp::IsNothingOpen()) co_await NextFrame();
  if (const PurchaseType pack = PackToOffer(); pack != PurchaseType::NotDefined)
    Purchases::Wanted.Raise(pack);
  secondStart = true;

  while (!PopUp::IsNothingOpen()) co_await NextFrame();
  if (isTimeForMembership && SubscriptionsManager::IsOnOffer()) {
    AnalyticsEventsManager::OpenVIPDemonstration();
    SubscriptionPopup::Instance()->OpenPopup();
  }
}

}  // namespace quill
