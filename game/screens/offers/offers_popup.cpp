#include "game/screens/offers/offers_popup.h"

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(OffersPopup);

void OffersPopup::Describe(Type<OffersPopup>& type) {
  type.InheritFrom<PacksPopup>();
  type.AddChildReferences<&OffersPopup::timeLeft, &OffersPopup::clockHand>();
}

void OffersPopup::OnStart() {
  PacksPopup::OnStart();
  TimedOffers::Found.Add(this, [this](PurchaseType found) {
    Open(found);
    UIManager::BlockEarlyTaps();
  });
}

// A pack whose time runs out while it is on display can still be bought.
void OffersPopup::OnFrame() {
  if (!isOpen) return;
  constexpr double quarterTurn = 90;
  const int left = TimedOffers::SecondsLeft(Shown());
  timeLeft->SetText(left > 0 ? Countdown(std::chrono::seconds(left))
                             : Localizations::GetTranslation("LASTCHNC", "Last chance!"));
  clockHand->SetLocalAngle(left * quarterTurn);
}

}  // namespace quill
