// The player's items and equipment.
#include <limits>

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

constexpr int noItem = -1;
constexpr const char* weaponSlots[] = {"EqWeapon1", "EqWeapon2", "EqWeapon3"};
constexpr const char* skillSlots[] = {"EqSkill1", "EqSkill2", "EqSkill3"};
constexpr const char* armorSlot = "EqArmor";
constexpr const char* helmetSlot = "EqHelmet";
constexpr const char* petSlot = "EqPet";

std::string OwnershipKey(const char* kind, int id) { return kind + std::to_string(id); }

ItemOwnership ReadOwnership(const char* kind, int id) {
  return static_cast<ItemOwnership>(Storage::GetInt(OwnershipKey(kind, id)));
}

void StoreOwnership(const char* kind, int id, ItemOwnership ownership) {
  Storage::SetInt(OwnershipKey(kind, id), static_cast<int>(ownership));
}

template <class Item>
void Wear(Item*& place, const char* slot, Item* item) {
  place = item;
  Storage::SetInt(slot, item ? item->id : noItem);
  PlayerProgress::Instance()->itemsChanged.Raise();
}

template <class Item>
void TakeOff(std::array<Item*, 3>& places, const char* const (&slots)[3], const Item* item) {
  const auto worn = std::find(places.begin(), places.end(), item);
  if (item && worn != places.end()) Wear(*worn, slots[worn - places.begin()], static_cast<Item*>(nullptr));
}

template <class Item>
bool IsWorn(const std::array<Item*, 3>& places, const Item* item) {
  return std::find(places.begin(), places.end(), item) != places.end();
}

// The first place that is free or may be taken from another item; 3 when there is none, or the item is worn.
template <class Item>
int PlaceFor(const std::array<Item*, 3>& places, const Item* item, const std::array<bool, 3>& forced) {
  if (!item || IsWorn(places, item)) return 3;
  for (int i = 0; i < 3; ++i)
    if (!places[i] || forced[i]) return i;
  return 3;
}

template <class Item>
Item* ReadSlot(ItemDatabase<Item>& items, const char* slot) {
  if (!Storage::HasKey(slot) || Storage::GetInt(slot) == noItem) return nullptr;
  return items.ItemById(Storage::GetInt(slot));
}

template <class Item, class Predicate>
Item* FindItem(ItemDatabase<Item>& items, Predicate matches) {
  const auto found = std::find_if(items.Items.begin(), items.Items.end(), matches);
  return found == items.Items.end() ? nullptr : &*found;
}

}  // namespace

ItemOwnership PlayerProgress::OwnershipOf(const Weapon& weapon) {
  return ReadOwnership("HasWeapon", weapon.id);
}
ItemOwnership PlayerProgress::OwnershipOf(const Armor& armor) { return ReadOwnership("HasArmor", armor.id); }
ItemOwnership PlayerProgress::OwnershipOf(const Skill& skill) { return ReadOwnership("HasSkill", skill.id); }
ItemOwnership PlayerProgress::OwnershipOf(const Pet& pet) { return ReadOwnership("HasPet", pet.id); }
ItemOwnership PlayerProgress::OwnershipOf(const AnyItem& item) {
  return std::visit([](auto* each) { return OwnershipOf(*each); }, item);
}

void PlayerProgress::InitializeShopOverridesAndItems() {
  InitializeShopOverrides();
  InitializeItems();
  InitializeEquipment();
  InitializeMana();
}

void PlayerProgress::InitializeShopOverrides() {
  if (!RemoteData::ShopOverrides) return;
  const auto change = [](auto& database) {
    for (GameItem& item : database.Items) {
      const auto found = RemoteData::ShopOverrides->find(LowerCase(item.name));
      if (found == RemoteData::ShopOverrides->end()) continue;
      const ShopItemPriceAndConditionOverride& changed = found->second;
      item.isPremiumItem = changed.IsPremiumItem.value_or(item.isPremiumItem);
      item.unlockStarAmount = changed.ToUnlock.value_or(item.unlockStarAmount);
      item.price = changed.PurchasePrice.value_or(item.price);
      item.unlockPrice = changed.UnlockPrice.value_or(item.unlockPrice);
    }
  };
  change(petsManager);
  change(weaponsManager);
  change(armorsManager);
  change(skillsManager);
}

void PlayerProgress::InitializeItems() {
  levelChests.clear();
  for (const LevelChest& chest : rewardsManager.levelChests)
    levelChests[chest.unlockAfterLevel] =
        Storage::GetBool("IsLevel" + std::to_string(chest.unlockAfterLevel) + "ChestOpened");

  // The first weapon is always there and never runs dry.
  StoreOwnership("HasWeapon", 0, ItemOwnership::Owned);
  Storage::SetInt(weaponsManager.ItemById(0)->name, std::numeric_limits<std::int32_t>::max());

  const auto sort = [](auto& database, auto& unlocked, auto own) {
    unlocked.clear();
    for (auto& item : database.Items) {
      const ItemOwnership ownership = OwnershipOf(item);
      if (ownership == ItemOwnership::Unlocked) unlocked.push_back(&item);
      if (ownership == ItemOwnership::Owned) own(item);
    }
  };
  weapons.clear();
  armors.clear();
  skills.clear();
  pets.clear();
  sort(weaponsManager, unlockedWeapons, [this](Weapon& each) { weapons[&each] = each.maxAmmo; });
  sort(armorsManager, unlockedArmors, [this](Armor& each) { armors.push_back(&each); });
  sort(skillsManager, unlockedSkills, [this](Skill& each) { skills[&each] = Storage::GetInt(each.name); });
  sort(petsManager, unlockedPets, [this](Pet& each) { pets[&each] = Storage::GetInt(each.name); });
  FindNewShopItems();
}

void PlayerProgress::FindNewShopItems() {
  newShopItems.clear();
  const auto find = [this](auto& database, int starsOrKeys) {
    for (auto& item : database.Items) {
      const bool isOnTheShelf =
          item.isSpecial ? OwnershipOf(item) == ItemOwnership::Owned : !item.isPremiumItem;
      if (starsOrKeys >= item.unlockStarAmount && isOnTheShelf && item.availableInShop &&
          !Storage::GetBool("IsOld" + item.name))
        newShopItems.push_back(&item);
    }
  };
  const int stars = Ladder::islands.Stars();
  find(weaponsManager, stars);
  find(armorsManager, stars);
  if (IsMageFree()) find(skillsManager, stars);
  if (ArePetsSold()) find(petsManager, Ladder::tower.Stars());
}

void PlayerProgress::InitializeEquipment() {
  for (int i = 0; i < 3; ++i) {
    equippedWeapons[i] = ReadSlot(weaponsManager, weaponSlots[i]);
    equippedSkills[i] = ReadSlot(skillsManager, skillSlots[i]);
  }
  if (!Storage::HasKey(weaponSlots[0])) equippedWeapons[0] = weaponsManager.ItemById(0);
  equippedArmor = ReadSlot(armorsManager, armorSlot);
  equippedHelmet = ReadSlot(armorsManager, helmetSlot);
  equippedPet = ReadSlot(petsManager, petSlot);
}

void PlayerProgress::AddWeapon(int index, int ammoAmount, ItemOwnership unlockOrBought) {
  StoreOwnership("HasWeapon", index, unlockOrBought);
  Weapon* weapon = weaponsManager.ItemById(index);
  if (unlockOrBought != ItemOwnership::Owned || !weapons.try_emplace(weapon, ammoAmount).second) return;
  Storage::SetInt(weapon->name, ammoAmount);
}

void PlayerProgress::AddArmor(int index, ItemOwnership unlockOrBought) {
  StoreOwnership("HasArmor", index, unlockOrBought);
  if (unlockOrBought == ItemOwnership::Owned && !HasArmorInInventory(index))
    armors.push_back(armorsManager.ItemById(index));
}

void PlayerProgress::AddSkill(int index, int upgradeLevel, ItemOwnership unlockOrBought) {
  StoreOwnership("HasSkill", index, unlockOrBought);
  Skill* skill = skillsManager.ItemById(index);
  if (unlockOrBought != ItemOwnership::Owned || !skills.try_emplace(skill, upgradeLevel).second) return;
  Storage::SetInt(skill->name, upgradeLevel);
}

void PlayerProgress::AddPet(int index, int upgradeLevel, ItemOwnership unlockOrBought) {
  StoreOwnership("HasPet", index, unlockOrBought);
  Pet* pet = petsManager.ItemById(index);
  if (unlockOrBought != ItemOwnership::Owned || !pets.try_emplace(pet, upgradeLevel).second) return;
  Storage::SetInt(pet->name, upgradeLevel);
}

bool PlayerProgress::OwnWeapon(WeaponType type, Weapon*& weapon) {
  weapon = FindItem(weaponsManager, [type](const Weapon& each) { return each.weaponType == type; });
  return weapon && Own(*weapon);
}
bool PlayerProgress::OwnArmor(ArmorSet set, ArmorType type, Armor*& armor) {
  armor = FindItem(armorsManager,
                   [&](const Armor& each) { return each.armorSet == set && each.armorType == type; });
  return armor && Own(*armor);
}
bool PlayerProgress::OwnSkill(SkillType type, Skill*& skill) {
  skill = FindItem(skillsManager, [type](const Skill& each) { return each.skillType == type; });
  return skill && Own(*skill);
}

bool PlayerProgress::HasWeapon(Weapon* weapon) const {
  const auto found = weapons.find(weapon);
  return found != weapons.end() && found->second > 1;
}
bool PlayerProgress::HasSkill(Skill* skill) const {
  const auto found = skills.find(skill);
  return found != skills.end() && found->second > 0;
}
bool PlayerProgress::HasPet(Pet* pet) const {
  const auto found = pets.find(pet);
  return found != pets.end() && found->second > 0;
}
bool PlayerProgress::HasArmorInInventory(int index) {
  return std::any_of(armors.begin(), armors.end(), [index](const Armor* each) { return each->id == index; });
}

void PlayerProgress::EquipWeapon(Weapon* weapon, bool forcedEquip2, bool forcedEquip3) {
  const int place = PlaceFor(equippedWeapons, weapon, {false, forcedEquip2, forcedEquip3});
  if (place == 3) return;
  Wear(equippedWeapons[place], weaponSlots[place], weapon);
  weaponEquiped.Raise(weapon, place + 1);
}
void PlayerProgress::EquipSkill(Skill* skill, bool forcedEquip1, bool forcedEquip2, bool forcedEquip3) {
  const int place = PlaceFor(equippedSkills, skill, {forcedEquip1, forcedEquip2, forcedEquip3});
  if (place != 3) Wear(equippedSkills[place], skillSlots[place], skill);
}
void PlayerProgress::EquipArmor(Armor* armor, bool forceEquip) {
  if (armor && (!equippedArmor || forceEquip)) Wear(equippedArmor, armorSlot, armor);
}
void PlayerProgress::EquipHelmet(Armor* helmet, bool forceEquip) {
  if (helmet && (!equippedHelmet || forceEquip)) Wear(equippedHelmet, helmetSlot, helmet);
}
void PlayerProgress::EquipPet(Pet* pet, bool forceEquip) {
  if (pet && (!equippedPet || forceEquip)) Wear(equippedPet, petSlot, pet);
}

void PlayerProgress::UnequipWeapon(Weapon* weapon) { TakeOff(equippedWeapons, weaponSlots, weapon); }
void PlayerProgress::UnequipSkill(Skill* skill) { TakeOff(equippedSkills, skillSlots, skill); }
void PlayerProgress::UnequipArmor() {
  if (equippedArmor) Wear(equippedArmor, armorSlot, static_cast<Armor*>(nullptr));
}
void PlayerProgress::UnequipHelmet() {
  if (equippedHelmet) Wear(equippedHelmet, helmetSlot, static_cast<Armor*>(nullptr));
}
void PlayerProgress::UnequipPet(Pet* pet) {
  if (equippedPet == pet) Wear(equippedPet, petSlot, static_cast<Pet*>(nullptr));
}

bool PlayerProgress::IsWeaponEquiped(const Weapon* weapon) const { return IsWorn(equippedWeapons, weapon); }
bool PlayerProgress::IsSkillEquiped(const Skill* skill) const { return IsWorn(equippedSkills, skill); }

// --- Whatever it is

bool PlayerProgress::IsEquipped(const AnyItem& item) const {
  struct Asks {
    const PlayerProgress& player;
    bool operator()(const Weapon* weapon) const { return player.IsWeaponEquiped(weapon); }
    bool operator()(const Armor* armor) const {
      return player.IsArmorEquiped(armor) || player.IsHelmetEquiped(armor);
    }
    bool operator()(const Skill* skill) const { return player.IsSkillEquiped(skill); }
    bool operator()(const Pet* pet) const { return player.IsPetEquiped(pet); }
  };
  return std::visit(Asks{*this}, item);
}

bool PlayerProgress::Equip(const AnyItem& item, bool replaces) {
  struct Equips {
    PlayerProgress& player;
    bool replaces;
    void operator()(Weapon* weapon) const { player.EquipWeapon(weapon, false, replaces); }
    void operator()(Armor* armor) const {
      armor->armorType == ArmorType::Helmet ? player.EquipHelmet(armor, replaces)
                                            : player.EquipArmor(armor, replaces);
    }
    void operator()(Skill* skill) const { player.EquipSkill(skill, false, false, replaces); }
    void operator()(Pet* pet) const { player.EquipPet(pet, replaces); }
  };
  std::visit(Equips{*this, replaces}, item);
  return IsEquipped(item);
}

void PlayerProgress::Unequip(const AnyItem& item) {
  struct Unequips {
    PlayerProgress& player;
    void operator()(Weapon* weapon) const { player.UnequipWeapon(weapon); }
    void operator()(const Armor* armor) const {
      if (player.IsHelmetEquiped(armor)) player.UnequipHelmet();
      if (player.IsArmorEquiped(armor)) player.UnequipArmor();
    }
    void operator()(Skill* skill) const { player.UnequipSkill(skill); }
    void operator()(Pet* pet) const { player.UnequipPet(pet); }
  };
  std::visit(Unequips{*this}, item);
}

void PlayerProgress::SetSeen(const AnyItem& item) {
  Storage::SetBool("IsOld" + ItemOf(item).name, true);
  std::erase(newShopItems, item);
  itemsChanged.Raise();
}

}  // namespace quill
