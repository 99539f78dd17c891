#include "game/screens/offers/offer_link.h"

#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/offers/no_ads_popup.h"
#include "game/screens/offers/offers_popup.h"
#include "game/screens/offers/packs_popup.h"
#include "game/screens/offers/subscription_popup.h"
#include "game/screens/rewards/ad_reward_popup.h"
#include "game/screens/rewards/chest_menu_controller.h"
#include "game/screens/rewards/chests_popup.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(OfferLink);

void OfferLink::Describe(Type<OfferLink>& type) {
  type.Field("leadsTo", &OfferLink::leadsTo);
  type.PartsIfAny<&OfferLink::badge, &OfferLink::day>();
}

void OfferLink::OnStart() {
  if (!PlayerProgress::Instance()) return;  // the scene is only being pictured
  GetInChildren<Button>(true)->clicked.Add(this, [this] { Open(); });
  Purchases::Bought().Add(this, [this](PurchaseType) { Refresh(); });
  TimedOffers::Found().Add(this, [this](PurchaseType) { Refresh(); });
  if (leadsTo == Offer::Daily || leadsTo == Offer::Gift) {
    DailyRewardsPopup::Instance()->Closing.Add(this, &OfferLink::Refresh);
    AdRewardPopup::Instance()->Closing.Add(this, &OfferLink::Refresh);
    UIManager::resetTimer().Add(this, &OfferLink::Refresh);
  }
  Refresh();
}

void OfferLink::Refresh() {
  Object().SetActive(PlayerProgress::Instance()->TutorialPassed() && IsOnOffer());
  if (badge) badge->SetActive(DailyRewardsPopup::ClaimsToday() == 0);
  if (day) day->SetText(std::to_string(DailyRewardsPopup::Day()));
}

bool OfferLink::IsOnOffer() const {
  if (leadsTo == Offer::Packs) return AnyPackOnOffer() != PurchaseType::NotDefined;
  if (leadsTo == Offer::OfTheDay) return !TimedOffers::Running().empty();
  // The gift takes the calendar's place once that has nothing more for today.
  const bool isGiftsTurn =
      DailyRewardsPopup::ClaimsToday() == DailyRewardsPopup::claimsADay && AdRewardPopup::IsOnOffer();
  if (leadsTo == Offer::Daily) return !isGiftsTurn;
  if (leadsTo == Offer::Gift) return isGiftsTurn;
  if (leadsTo == Offer::Membership) return !SubscriptionsManager::IsVIP();
  if (leadsTo == Offer::MembersChest) return SubscriptionsManager::HasChest();
  if (leadsTo == Offer::NoAds) return PurchaiseIAP::IsAdsEnabled();
  return leadsTo != Offer::Chests || ChestsPopup::IsOnOffer();
}

void OfferLink::Open() {
  switch (leadsTo) {
    case Offer::Gems:
    case Offer::Gold:
      return PopupNoMoney::ShopWanted().Raise(leadsTo == Offer::Gold);
    case Offer::Packs:
      return PacksPopup::Wanted().Raise(AnyPackOnOffer());
    case Offer::OfTheDay:
      return OffersPopup::Instance()->Open(TimedOffers::Running().back());
    case Offer::Daily:
      return DailyRewardsPopup::Instance()->OpenPopup();
    case Offer::Gift:
      return AdRewardPopup::Instance()->OpenPopup();
    case Offer::Chests:
      return ChestsPopup::Instance()->OpenPopup();
    case Offer::Membership:
      return SubscriptionPopup::Instance()->OpenPopup();
    case Offer::MembersChest:
      SubscriptionsManager::TakeChest();
      Refresh();
      return ChestMenuController::Instance()->Setup(
          ChestType::vip, PlayerProgress::Instance()->rewardsManager.vipChest, true, [] {});
    case Offer::NoAds:
      return NoAdsPopup::Instance()->OpenPopup();
  }
}

}  // namespace quill
