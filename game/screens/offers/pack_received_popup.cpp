#include "game/screens/offers/pack_received_popup.h"

#include "engine/object/fields.h"
#include "game/play/player/player_clothing.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(PackReceivedPopup);

void PackReceivedPopup::Describe(Type<PackReceivedPopup>& type) {
  type.Inherit<OkPopup>();
  type.Parts<&PackReceivedPopup::packImage, &PackReceivedPopup::text>();
}

void PackReceivedPopup::OnStart() {
  OkPopup::OnStart();
  Purchases::Bought().Add(this, &PackReceivedPopup::Show);
}

void PackReceivedPopup::Show(PurchaseType bought) {
  const Product& product = *FindProduct(bought);
  if (product.yours.empty()) return;
  packImage->sprite = Sprites::Find(product.picture);
  Localizations::GetTranslation(product.yours, "", text.Get());
  OpenPopup();
  if (PlayerClothing* clothing = PlayerClothing::Instance()) clothing->PutOnNew();
}

}  // namespace quill
