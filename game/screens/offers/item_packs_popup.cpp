#include "game/screens/offers/item_packs_popup.h"

#include "engine/object/fields.h"
#include "game/services/store/products.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(ItemPacksPopup);

void ItemPacksPopup::Describe(Type<ItemPacksPopup>& type) {
  type.Inherit<PacksPopup>();
  type.Parts<&ItemPacksPopup::itemName>();
}

std::vector<PurchaseType> ItemPacksPopup::OnOffer() const { return PacksWith(item); }

void ItemPacksPopup::OpenFor(const AnyItem& newItem) {
  item = newItem;
  if (const auto* texts = Localizations::GetOutfitTranslation(ItemOf(item).name))
    itemName->SetText(texts->Name);
  const std::vector<PurchaseType> packs = PacksWith(item);
  Open(FindProduct(packs.front())->IsNamedPack() ? packs.front() : packs.back());
}

}  // namespace quill
