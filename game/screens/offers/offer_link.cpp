#include "game/screens/offers/offer_link.h"

#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/packs_popup.h"
#include "game/screens/rewards/chests_popup.h"
#include "game/screens/rewards/daily_rewards_popup.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

COMPONENT(OfferLink);

void OfferLink::Describe(Type<OfferLink>& type) { type.Field("leadsTo", &OfferLink::leadsTo); }

void OfferLink::OnStart() {
  if (!PlayerProgress::Instance()) return;  // the scene is only being pictured
  Get<Button>()->clicked.Add(this, [this] { Open(); });
  Object().SetActive(IsOnOffer());
}

bool OfferLink::IsOnOffer() const {
  if (leadsTo == Offer::Packs) return AnyPackOnOffer() != PurchaseType::NotDefined;
  return leadsTo != Offer::Chests || ChestsPopup::IsOnOffer();
}

void OfferLink::Open() const {
  switch (leadsTo) {
    case Offer::Gems:
    case Offer::Gold:
      return PopupNoMoney::ShopWanted().Raise(leadsTo == Offer::Gold);
    case Offer::Packs:
      return PacksPopup::Wanted().Raise(AnyPackOnOffer());
    case Offer::Daily:
      return DailyRewardsPopup::Instance()->OpenPopup();
    case Offer::Chests:
      return ChestsPopup::Instance()->OpenPopup();
  }
}

}  // namespace quill
