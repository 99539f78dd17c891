#include "game/screens/offers/restored_popup.h"

#include "game/screens/offers/pack_received_popup.h"
#include "game/services/store/purchases.h"

namespace quill {

COMPONENT(RestoredPopup);

void RestoredPopup::OnStart() {
  OkPopup::OnStart();
  if (!Purchases::hasUnannouncedPurchase) return;
  Purchases::hasUnannouncedPurchase = false;
  if (!PackReceivedPopup::ShowPostponed()) OpenPopup();
}

}  // namespace quill
