// The player's items and equipment, for all four kinds of items.
#include <limits>

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

constexpr int noItem = -1;

std::string OwnershipKey(const AnyItem& item) {
  constexpr const char* kinds[] = {"HasWeapon", "HasArmor", "HasSkill", "HasPet"};
  return kinds[item.index()] + std::to_string(ItemOf(item).id);
}

std::string SeenKey(const AnyItem& item) { return "IsOld" + ItemOf(item).name; }
std::string SpareShotsKey(const Weapon& weapon) { return "SpareShots" + std::to_string(weapon.id); }
std::string PlaceKey(EquipmentPlace place) { return "Eq" + std::string(ToString(place)); }

}  // namespace

void PlayerProgress::ListAllItems() {
  allItems.clear();
  const auto add = [this](auto& database) {
    for (auto& each : database.Items) allItems.push_back(&each);
  };
  add(weaponsManager);
  add(armorsManager);
  add(skillsManager);
  add(petsManager);
  catalogue.clear();
  for (const AnyItem& each : allItems) catalogue.push_back(ItemOf(each));
}

void PlayerProgress::InitializeShopOverridesAndItems() {
  InitializeShopOverrides();
  // The player always owns the first weapon, and its ammunition is unlimited.
  Weapon& first = *weaponsManager.ItemById(0);
  AddOwnedItem(&first);
  Storage::SetInt(first.name, std::numeric_limits<std::int32_t>::max());
  // A damaged save may have no weapon equipped.
  if (!EquippedWeapon(1) && !EquippedWeapon(2) && !EquippedWeapon(3)) Equip(&first, false);
  InitializeMana();
}

// Applies the prices and conditions from the remote configuration. All other items get their original values
// back, because a save that was loaded earlier may have had a different configuration.
void PlayerProgress::InitializeShopOverrides() {
  const auto& sent = RemoteData::ShopOverrides;
  for (std::size_t i = 0; i < allItems.size(); ++i) {
    GameItem& item = ItemOf(allItems[i]);
    const GameItem& own = catalogue[i];
    const std::string name = ToLowerCase(item.name);
    const auto changed = sent && sent->contains(name) ? sent->at(name) : ShopItemPriceAndConditionOverride();
    item.isPremiumItem = changed.IsPremiumItem.value_or(own.isPremiumItem);
    item.unlockStarAmount = changed.ToUnlock.value_or(own.unlockStarAmount);
    item.price = changed.PurchasePrice.value_or(own.price);
    item.unlockPrice = changed.UnlockPrice.value_or(own.unlockPrice);
  }
}

// --- Ownership

ItemOwnership PlayerProgress::OwnershipOf(const AnyItem& item) {
  return static_cast<ItemOwnership>(Storage::GetInt(OwnershipKey(item)));
}

void PlayerProgress::AddOwnedItem(const AnyItem& item) {
  if (Skill* const* skill = std::get_if<Skill*>(&item))
    Storage::SetInt((*skill)->name, TimesReceived(**skill) + 1);
  if (Owns(item)) return;
  Storage::SetInt(OwnershipKey(item), static_cast<int>(ItemOwnership::Owned));
  // Not read by this version, but part of the save format: a weapon's shots and a pet's level.
  if (Weapon* const* weapon = std::get_if<Weapon*>(&item))
    Storage::SetInt((*weapon)->name, (*weapon)->maxAmmo);
  else if (std::holds_alternative<Pet*>(item))
    Storage::SetInt(ItemOf(item).name, 1);
}

void PlayerProgress::Unlock(const AnyItem& item) {
  if (!Owns(item)) Storage::SetInt(OwnershipKey(item), static_cast<int>(ItemOwnership::Unlocked));
}

bool PlayerProgress::IsForSaleAndUnseen(const AnyItem& item, int starsOrKeys) {
  const GameItem& facts = ItemOf(item);
  const bool isPet = std::holds_alternative<Pet*>(item), isSkill = std::holds_alternative<Skill*>(item);
  const bool isSold = isPet ? ArePetsForSale() : !isSkill || IsMageRescued();
  const bool isOnTheShelf = facts.isSpecial ? Owns(item) : !facts.isPremiumItem;
  return isSold && isOnTheShelf && facts.availableInShop && starsOrKeys >= facts.unlockStarAmount &&
         !Storage::GetBool(SeenKey(item));
}

std::vector<AnyItem> PlayerProgress::NewShopItems() const {
  std::vector<AnyItem> found;
  const int stars = LevelSeries::islands.Stars(), keys = LevelSeries::tower.Stars();
  for (const AnyItem& each : allItems)
    if (IsForSaleAndUnseen(each, std::holds_alternative<Pet*>(each) ? keys : stars)) found.push_back(each);
  return found;
}

void PlayerProgress::MarkAsSeen(const AnyItem& item) {
  Storage::SetBool(SeenKey(item), true);
  itemSeen.Raise();
}

// --- Spare shots

int PlayerProgress::SpareShotsFor(const Weapon& weapon) {
  return std::max(Storage::GetInt(SpareShotsKey(weapon)), 0);
}

void PlayerProgress::AddSpareShots(const Weapon& weapon, int amount) {
  Storage::SetInt(SpareShotsKey(weapon), std::max(SpareShotsFor(weapon) + amount, 0));
}

std::vector<Weapon*> PlayerProgress::WeaponsForSpareShots() const {
  std::vector<Weapon*> owned;
  for (const AnyItem& each : allItems)
    if (Weapon* const* weapon = std::get_if<Weapon*>(&each); weapon && Owns(each)) owned.push_back(*weapon);
  if (owned.size() > 1) owned.erase(owned.begin());
  return owned;
}

// --- Equipment

std::span<const EquipmentPlace> PlayerProgress::EquipmentPlacesFor(const AnyItem& item) {
  using Place = EquipmentPlace;
  static constexpr Place weapons[] = {Place::Weapon1, Place::Weapon2, Place::Weapon3};
  static constexpr Place skills[] = {Place::Skill1, Place::Skill2, Place::Skill3};
  static constexpr Place helmet[] = {Place::Helmet}, suit[] = {Place::Armor}, pet[] = {Place::Pet};
  if (std::holds_alternative<Weapon*>(item)) return weapons;
  if (std::holds_alternative<Skill*>(item)) return skills;
  if (std::holds_alternative<Pet*>(item)) return pet;
  return std::get<Armor*>(item)->armorType == ArmorType::Helmet ? helmet : suit;
}

std::optional<AnyItem> PlayerProgress::EquippedItem(EquipmentPlace place) const {
  const std::string key = PlaceKey(place);
  const int atFirst = place == EquipmentPlace::Weapon1 ? 0 : noItem;  // new players have the first weapon
  const int id = Storage::HasKey(key) ? Storage::GetInt(key) : atFirst;
  const auto found = std::ranges::find_if(allItems, [&](const AnyItem& each) {
    return ItemOf(each).id == id && std::ranges::count(EquipmentPlacesFor(each), place) > 0;
  });
  return found == allItems.end() ? std::nullopt : std::optional(*found);
}

bool PlayerProgress::IsEquipped(const AnyItem& item) const {
  return std::ranges::any_of(EquipmentPlacesFor(item),
                             [&](EquipmentPlace place) { return EquippedItem(place) == item; });
}

bool PlayerProgress::Equip(const AnyItem& item, bool replaces) {
  if (IsEquipped(item)) return true;
  const auto places = EquipmentPlacesFor(item);
  const auto free =
      std::ranges::find_if(places, [this](EquipmentPlace place) { return !EquippedItem(place); });
  if (free == places.end() && !replaces) return false;
  EquipAt(item, free == places.end() ? places.back() : *free);
  return true;
}

void PlayerProgress::EquipAt(const AnyItem& item, EquipmentPlace place) {
  Storage::SetInt(PlaceKey(place), ItemOf(item).id);
  itemsChanged.Raise();
  if (Weapon* const* weapon = std::get_if<Weapon*>(&item))
    weaponEquiped.Raise(*weapon, 1 + static_cast<int>(place) - static_cast<int>(EquipmentPlace::Weapon1));
}

void PlayerProgress::Unequip(const AnyItem& item) {
  for (const EquipmentPlace place : EquipmentPlacesFor(item)) {
    if (EquippedItem(place) != item) continue;
    Storage::SetInt(PlaceKey(place), noItem);
    itemsChanged.Raise();
  }
}

void PlayerProgress::SaveCurrentEquipment(const std::map<EquipmentPlace, AnyItem>& carried) {
  for (const EnumName& each : NamesOf(EquipmentPlace{})) {
    const auto place = static_cast<EquipmentPlace>(each.value);
    if (place == EquipmentPlace::Pet) continue;
    const auto found = carried.find(place);
    Storage::SetInt(PlaceKey(place), found == carried.end() ? noItem : ItemOf(found->second).id);
  }
  Storage::ForceSave();
  itemsChanged.Raise();
}

}  // namespace quill
