#include "game/screens/older/inventory_item.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/inventory_equipment_ui.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(InventoryItem);

void InventoryItem::Describe(Type<InventoryItem>& type) {
  using Entry = InventoryItem;
  type.AddChildReferences<&Entry::itemImage, &Entry::itemName, &Entry::amount, &Entry::equipBtn,
                          &Entry::disabledOverlay>();
}

void InventoryItem::OnCreate() {
  InventoryEquipmentUI* equipment = InventoryEquipmentUI::Instance();
  if (!equipment) return;  // build/look renders the scene without player data
  itemImage->sprite = Sprites::Find(ItemOf(item).imageRef);
  if (const auto* texts = Localizations::GetOutfitTranslation(ItemOf(item).name))
    itemName->SetText(texts->Name);
  equipBtn->clicked.Add(this, [this, equipment] { equipment->AttemptEquip(item); });
  equipment->changed.Add(this, &InventoryItem::Refresh);
  Refresh();
}

void InventoryItem::Refresh() {
  const bool isHeld = InventoryEquipmentUI::Instance()->Holds(item);
  itemImage->grey = isHeld;
  disabledOverlay->SetActive(isHeld);
  equipBtn->SetInteractable(!isHeld);
  Skill* const* skill = std::get_if<Skill*>(&item);
  amount->Object().SetActive(skill);
  if (skill) amount->SetText(fmt::format("x{}", isHeld ? 0 : PlayerProgress::TimesReceived(**skill)));
}

}  // namespace quill
