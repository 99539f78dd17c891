#include "game/screens/offers/offer_link.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "engine/ui/button.h"
#include "game/base/open_scene.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/offers/crystals_menu_controller.h"
#include "game/screens/offers/free_supply.h"
#include "game/screens/offers/no_ads_popup.h"
#include "game/screens/offers/offers_popup.h"
#include "game/screens/offers/packs_popup.h"
#include "game/screens/offers/subscription_popup.h"
#include "game/screens/rewards/ad_reward_popup.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/screens/rewards/chests_popup.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/screens/settings/settings_controller.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(OfferLink);

namespace {

constexpr Storage::Flag isMembershipKnown{"vipOpened"};

}  // namespace

void OfferLink::Describe(Type<OfferLink>& type) {
  type.AddFields<&OfferLink::leadsTo, &OfferLink::family, &OfferLink::onlyUntilClaimed>();
  type.AddOptionalChildReferences<&OfferLink::badge, &OfferLink::sale, &OfferLink::day>();
}

void OfferLink::OnStart() {
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  GetInChildren<Button>(true)->clicked.Add(this, [this] { Open(); });
  Purchases::Bought.Add(this, [this](PurchaseType) { Refresh(); });
  TimedOffers::Found.Add(this, [this](PurchaseType) { Refresh(); });
  UIManager::newDay.Add(this, &OfferLink::Refresh);
  UIManager::resetTimer.Add(this, &OfferLink::Refresh);
  // In these popups, the player may claim a gift or see an offer. In levels they are null until needed.
  PopUp* const popups[] = {CrystalsMenuController::Instance(), DailyRewardsPopup::Instance(),
                           AdRewardPopup::Instance(), ChestsPopup::Instance(), SubscriptionPopup::Instance()};
  for (PopUp* each : popups)
    if (each) each->Closing.Add(this, &OfferLink::Refresh);
  Refresh();
}

void OfferLink::Refresh() {
  Object().SetActive(PlayerProgress::Instance()->TutorialPassed() && IsOfferAvailable());
  if (badge) badge->SetActive(HasGiftOrNewOffer());
  if (sale) sale->SetActive(Date::Now().IsWeekend());
  if (day) day->SetText(std::to_string(DailyRewardsPopup::Day()));
}

bool OfferLink::HasGiftOrNewOffer() const {
  if (leadsTo == Offer::Membership) return !isMembershipKnown;
  return DailyRewardsPopup::ClaimsToday() == 0 || (leadsTo == Offer::Gems && FreeSupply::CostsNoVideo());
}

bool OfferLink::IsOfferAvailable() const {
  if (leadsTo == Offer::Packs) return !PacksForSale(family).empty();
  if (leadsTo == Offer::OfTheDay) return !TimedOffers::Running().empty();
  // The gift button replaces the calendar's after both of today's rewards have been claimed. The gem shop
  // keeps the calendar as well.
  const bool areAllClaimed = DailyRewardsPopup::ClaimsToday() == DailyRewardsPopup::claimsPerDay;
  const bool isGiftsTurn = areAllClaimed && AdRewardPopup::IsGiftAvailable();
  if (onlyUntilClaimed) return !areAllClaimed;
  if (leadsTo == Offer::Daily) return !isGiftsTurn || GetInParents<CrystalsMenuController>();
  if (leadsTo == Offer::Gift) return isGiftsTurn;
  if (leadsTo == Offer::Membership) return SubscriptionsManager::IsForSale();
  if (leadsTo == Offer::MembersChest) return SubscriptionsManager::HasChest();
  // The settings screen always offers the removal of ads, the gem shop only if the remote settings say so.
  if (leadsTo == Offer::NoAds)
    return PurchaiseIAP::IsAdsEnabled() &&
           (RemoteData::ShowNoAdsIap || !GetInParents<CrystalsMenuController>());
  if (leadsTo != Offer::Chests) return true;
  const auto& chests = RemoteData::BeginnerChestsData;
  const bool isShownHere =
      ScenesLoader::CurrentScene == Scene::MainMenu || (chests && chests->ShowOnAllScenes);
  return isShownHere && ChestsPopup::IsChestAvailable();
}

// Reports from which screen the player opened the membership.
void OfferLink::SendMembershipVisitEvent() const {
  using Events = AnalyticsEventsManager;
  (GetInParents<CrystalsMenuController>() ? Events::OpenVIPCrystalShop
   : GetInParents<SettingsController>()   ? Events::OpenVIPSettings
                                          : Events::OpenVIPMainMenu)();
}

void OfferLink::Open() {
  if (!IsOfferAvailable()) return Refresh();  // the last offer has ended since the button was shown
  switch (leadsTo) {
    case Offer::Gems:
    case Offer::Gold:
      return PopupNoMoney::ShopRequested.Raise(leadsTo == Offer::Gold);
    case Offer::Packs:
      return PacksPopup::OfferOnePackOf(family);
    case Offer::OfTheDay:
      return OffersPopup::Instance()->Open(RandomValue(TimedOffers::Running(), Random::cosmetic));
    case Offer::Daily:
      return DailyRewardsPopup::Instance()->OpenPopup();
    case Offer::Gift:
      return AdRewardPopup::Instance()->OpenPopup();
    case Offer::Chests:
      return ChestsPopup::Instance()->OpenPopup();
    case Offer::Membership:
      isMembershipKnown = true;
      SendMembershipVisitEvent();
      return SubscriptionPopup::Instance()->OpenPopup();
    case Offer::MembersChest:
      SubscriptionsManager::TakeChest();
      Refresh();
      return ChestMenuController::Instance()->Setup(
          ChestType::vip, PlayerProgress::Instance()->rewardsManager.vipChest, false, [] {});
    case Offer::NoAds:
      return NoAdsPopup::Instance()->OpenPopup();
  }
}

}  // namespace quill
