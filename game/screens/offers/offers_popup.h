// Sells the limited-time packs that were found on the map, and shows how much time each has left.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/screens/offers/packs_popup.h"
#include "game/services/store/timed_offers.h"

namespace quill {

class OffersPopup final : public PacksPopup, public Singleton<OffersPopup> {
 public:
  static void Describe(Type<OffersPopup>& type);
  using PacksPopup::Open;
  void OnStart() override;
  void OnFrame() override;

 protected:
  std::vector<PurchaseType> OfferedPacks() const override { return TimedOffers::Running(); }
  // False, so that `Purchases::PackRequested` doesn't open this popup.
  bool Sells(const Product&) const override { return false; }
  // Closes even if other packs are still for sale. Ignores other products, which may have been paid earlier.
  void OnBought(PurchaseType bought) override {
    if (TimedOffers::Includes(bought)) ClosePopup();
  }

 private:
  Ref<Label> timeLeft;
  Ref<SceneObject> clockHand;
};

}  // namespace quill
