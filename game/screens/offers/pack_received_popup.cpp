#include "game/screens/offers/pack_received_popup.h"

#include "engine/object/fields.h"
#include "game/play/player/player_clothing.h"
#include "game/screens/offers/pack_picture.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(PackReceivedPopup);

namespace {

std::string NameOf(const Product& product) {
  if (!product.title.empty()) return Localizations::GetTranslation(product.title, "");
  const auto* texts = Localizations::GetOutfitTranslation(ItemOf(product.Items().at(0)).name);
  return texts ? texts->Name : "";
}

}  // namespace

void PackReceivedPopup::Describe(Type<PackReceivedPopup>& type) {
  type.InheritFrom<OkPopup>();
  type.AddChildReferences<&PackReceivedPopup::pack, &PackReceivedPopup::text>();
}

void PackReceivedPopup::OnStart() {
  OkPopup::OnStart();
  Purchases::Bought.Add(this, &PackReceivedPopup::Show);
}

void PackReceivedPopup::Show(PurchaseType bought) {
  Purchases::hasUnannouncedPurchase = false;
  if (Instance() != this) return;
  const Product& product = *FindProduct(bought);
  // Money needs no popup, since its counters are animated.
  if (product.picture.empty() && product.Items().empty()) return;
  pack->Show(product);
  if (!product.yours.empty())
    Localizations::GetTranslation(product.yours, "", text.Get());
  else
    Localizations::GetTranslation("CUSTMPCK", "Yours now: {0}!", text.Get(), true, false, NameOf(product));
  OpenPopup();
  PlayerClothing::UpdateAllFigures();
}

}  // namespace quill
