#include "game/screens/offers/offer_link.h"

#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/offers_popup.h"
#include "game/screens/offers/packs_popup.h"
#include "game/screens/rewards/chests_popup.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

COMPONENT(OfferLink);

void OfferLink::Describe(Type<OfferLink>& type) {
  type.Field("leadsTo", &OfferLink::leadsTo);
  type.PartsIfAny<&OfferLink::badge>();
}

void OfferLink::OnStart() {
  if (!PlayerProgress::Instance()) return;  // the scene is only being pictured
  Get<Button>()->clicked.Add(this, [this] { Open(); });
  Purchases::Bought().Add(this, [this](PurchaseType) { Refresh(); });
  TimedOffers::Found().Add(this, [this](PurchaseType) { Refresh(); });
  if (leadsTo == Offer::Daily) DailyRewardsPopup::Instance()->Closing.Add(this, &OfferLink::Refresh);
  Refresh();
}

void OfferLink::Refresh() {
  Object().SetActive(PlayerProgress::Instance()->TutorialPassed() && IsOnOffer());
  if (badge) badge->SetActive(DailyRewardsPopup::ClaimsToday() == 0);
}

bool OfferLink::IsOnOffer() const {
  if (leadsTo == Offer::Packs) return AnyPackOnOffer() != PurchaseType::NotDefined;
  if (leadsTo == Offer::OfTheDay) return !TimedOffers::Running().empty();
  return leadsTo != Offer::Chests || ChestsPopup::IsOnOffer();
}

void OfferLink::Open() const {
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
    case Offer::Chests:
      return ChestsPopup::Instance()->OpenPopup();
  }
}

}  // namespace quill
