#include "game/screens/older/inventory_equipment_ui.h"

#include "engine/object/fields.h"
#include "game/play/level/level_events.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/item_holder.h"
#include "game/screens/shop/items/item_details.h"

namespace quill {

COMPONENT(InventoryEquipmentUI);

namespace {
constexpr double oneAfterAnother = 0.1;
}

void InventoryEquipmentUI::Describe(Type<InventoryEquipmentUI>& type) {
  type.AddChildReferences<&InventoryEquipmentUI::holders>();
}

void InventoryEquipmentUI::OnCreate() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  for (const Ref<ItemHolder>& each : holders) {
    each->Object().SetActive(false);
    each->Put(progress->EquippedItem(each->place));
    each->changed.Add(this, [this] { changed.Raise(); });
  }
  LevelEvents::inPosition.Add(this, [this] { Start(&InventoryEquipmentUI::ShowUI); });
}

Routine InventoryEquipmentUI::ShowUI() {
  for (const Ref<ItemHolder>& each : holders) {
    each->SlideIn();
    co_await Seconds(oneAfterAnother);
  }
}

bool InventoryEquipmentUI::Holds(const AnyItem& item) const {
  return std::ranges::any_of(holders, [&](const auto& each) { return each->Item() == item; });
}

void InventoryEquipmentUI::AttemptEquip(const AnyItem& item) {
  const auto free =
      std::ranges::find_if(holders, [&](const auto& each) { return each->Takes(item) && !each->Item(); });
  if (free == holders.end()) return ShakeSlotsFor(item);
  (*free)->Put(item);
  TryOn(item);
}

void InventoryEquipmentUI::ShakeSlotsFor(const AnyItem& item) const {
  for (const Ref<ItemHolder>& each : holders)
    if (each->Takes(item)) each->ShakeHolder();
}

// Closes gaps between the slots, since some screens only show the first weapon.
bool InventoryEquipmentUI::SaveEquipment() const {
  PlayerProgress& progress = *PlayerProgress::Instance();
  std::map<EquipmentPlace, AnyItem> carried;
  for (const Ref<ItemHolder>& each : holders) {
    if (!each->Item()) continue;
    for (const EquipmentPlace place : PlayerProgress::EquipmentPlacesFor(*each->Item()))
      if (carried.emplace(place, *each->Item()).second) break;
  }
  const bool isArmed = carried.contains(EquipmentPlace::Weapon1);
  if (isArmed)
    progress.SaveCurrentEquipment(carried);
  else
    ShakeSlotsFor(progress.weaponsManager.ItemById(0));
  return isArmed;
}

}  // namespace quill
