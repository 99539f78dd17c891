#include "game/screens/offers/item_packs_popup.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/store/products.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(ItemPacksPopup);

void ItemPacksPopup::Describe(Type<ItemPacksPopup>& type) {
  type.Inherit<PacksPopup>();
  type.Parts<&ItemPacksPopup::itemName>();
}

// A named pack and the richest one around the item alone; without a named one, the two around the item.
std::vector<PurchaseType> ItemPacksPopup::PacksWith(const AnyItem& item) {
  if (PlayerProgress::OwnershipOf(item) == ItemOwnership::Owned) return {};
  const Product* named = nullptr;
  std::vector<const Product*> around;
  for (const Product& each : AllProducts()) {
    if (each.kind != ProductKind::NonConsumable) continue;
    const std::vector<AnyItem> items = each.Items();
    if (std::find(items.begin(), items.end(), item) == items.end() || !each.IsOnOffer()) continue;
    if (each.IsNamedPack()) named = &each;
    if (each.title.empty()) around.push_back(&each);
  }
  std::sort(around.begin(), around.end(),
            [](const Product* a, const Product* b) { return a->price < b->price; });
  std::vector<PurchaseType> packs;
  if (named) packs.push_back(named->type);
  if (named && around.size() > 1) around.erase(around.begin());
  for (const Product* each : around) packs.push_back(each->type);
  return packs;
}

void ItemPacksPopup::OpenFor(const AnyItem& newItem) {
  item = newItem;
  if (const auto* texts = Localizations::GetOutfitTranslation(ItemOf(item).name))
    itemName->SetText(texts->Name);
  const std::vector<PurchaseType> packs = PacksWith(item);
  Open(FindProduct(packs.front())->IsNamedPack() ? packs.front() : packs.back());
}

}  // namespace quill
