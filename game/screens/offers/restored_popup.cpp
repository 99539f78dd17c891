#include "game/screens/offers/restored_popup.h"

#include "game/services/store/purchases.h"

namespace quill {

COMPONENT(RestoredPopup);

void RestoredPopup::OnStart() {
  OkPopup::OnStart();
  if (!Purchases::hasRestored) return;
  Purchases::hasRestored = false;
  OpenPopup();
}

}  // namespace quill
