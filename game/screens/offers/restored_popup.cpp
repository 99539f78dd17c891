#include "game/screens/offers/restored_popup.h"

#include "game/services/store/purchases.h"

namespace quill {

COMPONENT(RestoredPopup);

void RestoredPopup::OnStart() {
  OkPopup::OnStart();
  if (!Purchases::hasUnannouncedPurchase) return;
  Purchases::hasUnannouncedPurchase = false;
  OpenPopup();
}

}  // namespace quill
