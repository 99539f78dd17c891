#include "game/screens/offers/offer_link.h"

#include "engine/object/fields.h"
#include "engine/ui/button.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/packs_popup.h"
#include "game/ui/panels/common_popups.h"

namespace quill {

COMPONENT(OfferLink);

void OfferLink::Describe(Type<OfferLink>& type) { type.Field("leadsTo", &OfferLink::leadsTo); }

void OfferLink::OnStart() {
  if (!PlayerProgress::Instance()) return;  // the scene is only being pictured
  Button& button = *Get<Button>();
  if (leadsTo != Offer::Packs)
    return button.clicked.Add(this, [this] { PopupNoMoney::ShopWanted().Raise(leadsTo == Offer::Gold); });
  button.Object().SetActive(AnyPackOnOffer() != PurchaseType::NotDefined);
  button.clicked.Add(this, [] { PacksPopup::Wanted().Raise(AnyPackOnOffer()); });
}

}  // namespace quill
