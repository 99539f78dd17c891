#include "game/screens/shop/items/item_container.h"

#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/play/display/weapon_slot.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/shop/items/item_details.h"
#include "game/screens/shop/shop_manager.h"

namespace quill {

COMPONENT(ItemContainer);

void ItemContainer::Describe(Type<ItemContainer>& type) {
  type.AddFields<&ItemContainer::place>();
  type.AddChildReferences<&ItemContainer::held, &ItemContainer::itemImage, &ItemContainer::removeBtn>();
  type.AddOptionalChildReferences<&ItemContainer::ammoBar, &ItemContainer::ammoFill,
                                  &ItemContainer::spareShots>();
}

void ItemContainer::OnStart() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  progress->itemsChanged.Add(this, &ItemContainer::Refresh);
  progress->spareShotsGiven.Add(this, &ItemContainer::Refresh);  // the gem shop may have given some
  removeBtn->clicked.Add(this, [this, progress] {
    const AnyItem item = *Item();
    progress->Unequip(item);
    PlayEquipSound(item);
  });
  if (ShopManager* shop = ShopManager::Instance())
    shop->noFreeSlot.Add(this, [this](const AnyItem& item) { Shake(item); });
  Refresh();
}

std::optional<AnyItem> ItemContainer::Item() const { return PlayerProgress::Instance()->EquippedItem(place); }

void ItemContainer::Refresh() {
  const std::optional<AnyItem> item = Item();
  held->SetActive(item.has_value());
  if (!item) return;
  removeBtn->Object().SetActive(!IsBasicWeapon(*item));
  itemImage->sprite = Sprites::Find(ItemOf(*item).imageRef);
  ShowItemDetails(Object(), *item);
  if (Weapon* const* weapon = std::get_if<Weapon*>(&*item)) ShowAmmo(**weapon);
}

void ItemContainer::ShowAmmo(const Weapon& weapon) {
  itemImage->sprite = Sprites::Find(weapon.projectileImageRef);
  itemImage->Object().SetLocalScale({weapon.projectileIconScale, weapon.projectileIconScale});
  ShowGauge(*ammoBar, *ammoFill, weapon.ShotsWith(PlayerProgress::Instance()->GetPet()));
  ShowSpareShots(*spareShots, PlayerProgress::SpareShotsFor(weapon));
}

// Called when no slot is free for an item. Shakes this slot if it takes items of that type.
void ItemContainer::Shake(const AnyItem& unplaced) {
  const std::optional<AnyItem> item = Item();
  if (item && item->index() == unplaced.index() && !shake.Playing()) shake = ShakeInRefusal(Object());
}

}  // namespace quill
