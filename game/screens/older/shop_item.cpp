#include "game/screens/older/shop_item.h"

#include "engine/object/fields.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/rewards_receiver.h"
#include "game/ui/panels/money_animations.h"

namespace quill {

COMPONENT(ShopItem);

void ShopItem::Describe(Type<ShopItem>& type) {
  using Cell = ShopItem;
  type.AddFields<&Cell::sells>();
  type.AddChildReferences<&Cell::infoBtn, &Cell::itemName, &Cell::starsUnlock, &Cell::price,
                          &Cell::itemImages, &Cell::currency, &Cell::locked, &Cell::itemBought,
                          &Cell::elementsToHide>();
}

void ShopItem::OnCreate() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  for (const ItemName& each : sells) ware.items.push_back(*RewardsReceiver::FindItem(each));
  itemName->SetText(ware.Name());
  progress->itemsChanged.Add(this, &ShopItem::Refresh);
  Refresh();
}

void ShopItem::Refresh() {
  const bool isOwned = ware.IsOwned(), isLocked = ware.IsLocked();
  ShowPictures(itemImages, ware.DistinctItems(), isLocked);
  locked->SetActive(isLocked);
  itemBought->SetActive(isOwned);
  elementsToHide->SetActive(!isLocked && !isOwned);
  starsUnlock->SetText(ware.UnlockCondition());
  price->SetText(MoneyAnimations::ParseLongToMoney(ware.Price()));
  currency->sprite = ware.Currency();
}

}  // namespace quill
