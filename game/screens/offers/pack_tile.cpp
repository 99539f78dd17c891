#include "game/screens/offers/pack_tile.h"

#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/packs_popup.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(PackTile);

void PackTile::Describe(Type<PackTile>& type) {
  type.Fields<&PackTile::packs>();
  type.Parts<&PackTile::image, &PackTile::title, &PackTile::btn>();
}

void PackTile::OnStart() {
  btn->clicked.Add(this, [this] { PacksPopup::Wanted().Raise(shown); });
  Purchases::Bought().Add(this, &PackTile::Refresh);
  if (PlayerProgress::Instance()) Refresh();
}

void PackTile::Refresh() {
  const auto onOffer = std::find_if(packs.begin(), packs.end(),
                                    [](PurchaseType each) { return FindProduct(each)->IsOnOffer(); });
  Object().SetActive(onOffer != packs.end());
  if (onOffer == packs.end()) return;
  shown = *onOffer;
  const Product& product = *FindProduct(shown);
  image->sprite = Sprites::Find(product.picture);
  Localizations::GetTranslation(product.title, "", title.Get());
  btn->GetInChildren<Label>(true)->SetText(Purchases::PriceOf(shown));
}

}  // namespace quill
