#include "game/screens/offers/item_packs_popup.h"

#include "engine/object/fields.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/products.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(ItemPacksPopup);

void ItemPacksPopup::Describe(Type<ItemPacksPopup>& type) {
  type.InheritFrom<PacksPopup>();
  type.AddChildReferences<&ItemPacksPopup::itemName>();
}

std::vector<PurchaseType> ItemPacksPopup::OfferedPacks() const { return PacksWith(item); }

void ItemPacksPopup::SetItem(const AnyItem& newItem) {
  item = newItem;
  if (const auto* texts = Localizations::GetOutfitTranslation(ItemOf(item).name))
    itemName->SetText(texts->Name);
}

void ItemPacksPopup::Open(PurchaseType pack) {
  SetItem(FindProduct(pack)->Items().at(0));
  PacksPopup::Open(pack);
}

void ItemPacksPopup::OpenFor(const AnyItem& newItem) {
  SetItem(newItem);
  const std::vector<PurchaseType> packs = PacksWith(item);
  if (packs.empty()) return;  // the player has received the item since the button was shown
  const bool isFamilyPack = FindProduct(packs.front())->BelongsToPackFamily();
  if (isFamilyPack) AnalyticsEventsManager::OpenPacks(packs.front());
  PacksPopup::Open(isFamilyPack ? packs.front() : packs.back());
}

}  // namespace quill
