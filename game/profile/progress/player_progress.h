// What the player has achieved and owns. The store is the truth: every change goes through to it, and the
// model is built anew from it at every change of scene.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>

#include "engine/object/one.h"
#include "game/base/manager.h"
#include "game/profile/catalogue/item_database.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"
#include "game/profile/progress/ladder.h"
#include "game/profile/progress/openings.h"
#include "game/profile/save/storage.h"

namespace quill {

// How the player stands to an item; saved as a number.
enum class ItemOwnership { None, Unlocked, Owned };

class PlayerProgress : public Manager, public One<PlayerProgress> {
 public:
  static void Describe(Type<PlayerProgress>& type);

  void Initialize();    // builds the model from the store
  void ReInitialize();  // after another save took the place of this one
  void InitializeShopOverridesAndItems();

  WeaponsManager weaponsManager;
  ArmorsManager armorsManager;
  SkillManager skillsManager;
  PetsManager petsManager;
  RewardsManager rewardsManager;
  LevelsDatabase levelsDatabase;

  // --- Giving and taking. Whatever belongs together is given and saved in one step, so that nobody who quits
  // right afterwards loses any of it. False, and nothing has changed, if the player can't pay, or if that key
  // has had its grant before.
  bool Give(const Grant& grant, const std::string& onlyOnceFor = {});
  void AddShots(Weapon& weapon, int amount);
  Event<> itemsChanged;  // owned, worn or seen ones

  std::int64_t Gold() const { return gold; }
  std::int64_t Gems() const { return gems; }
  Event<> moneyChanged;

  // --- Purchases that stay
  static bool IsBought(PurchaseType pack);
  static void SetBought(PurchaseType pack);
  static constexpr Storage::Flag HasBoughtAnything{"Store_bool_HasMadeAnyPurchase"};

  // --- Things that happen once
  static constexpr Storage::Flag HintOpenShop{"HintOpenShop"}, HintOpenSkills{"HintOpenSkills"},
      HintOpenPets{"HintOpenPets"}, HintSwitchWeapons{"HintSwitchWeapons"},
      HintOpenSkillsBook{"HintOpenSkillsBook"}, HintUseSkill{"HintUseSkill"},
      HintOpenWorldMap{"HintOpenWorldMap"};
  static bool GetHintSeason(int season);  // seasons 2 to 6; others are always false
  static void SetHintSeason(int season, bool value);
  static constexpr Storage::Flag RateUsAfterLevel5{"Rate5"}, RateUsAfterLevel10{"Rate10"},
      RateUsClicked{"RateUsClicked"};
  static constexpr Storage::Flag PrincessSaved{"PrincessSaved"}, PrincessTowerIntro{"PrincessTowerIntro"};

  // --- What the way over the islands has opened
  static bool TutorialPassed() { return Ladder::islands.Won() > 0; }
  static bool IsShopUnlocked() { return Ladder::islands.Won() >= OpensAfter::shop; }
  static bool IsMageFree() { return Ladder::islands.Won() >= OpensAfter::skills; }
  // Who has been rescued and has not yet shown his part of the shop: the keeper (0), the mage or the
  // princess.
  static std::optional<int> NewShopFriend();
  static bool ArePetsSold();  // by the princess, or as soon as her tower is open

  // --- Play time, in seconds
  void SaveTotalPlayTime(int addSeconds);
  int GetTotalPlaytime() const;

  // --- Items
  void AddWeapon(int index, int ammoAmount, ItemOwnership unlockOrBought);
  void AddArmor(int index, ItemOwnership unlockOrBought);
  void AddSkill(int index, int upgradeLevel, ItemOwnership unlockOrBought);
  void AddPet(int index, int upgradeLevel, ItemOwnership unlockOrBought);
  static ItemOwnership OwnershipOf(const Weapon& weapon);
  static ItemOwnership OwnershipOf(const Armor& armor);
  static ItemOwnership OwnershipOf(const Skill& skill);
  static ItemOwnership OwnershipOf(const Pet& pet);
  static ItemOwnership OwnershipOf(const AnyItem& item);
  template <class Item>
  static bool Own(const Item& item) {
    return OwnershipOf(item) == ItemOwnership::Owned;
  }
  // The first item of a kind, and whether the player owns it.
  bool OwnWeapon(WeaponType type, Weapon*& weapon);
  bool OwnArmor(ArmorSet set, ArmorType type, Armor*& armor);
  bool OwnSkill(SkillType type, Skill*& skill);
  bool HasWeapon(Weapon* weapon) const;  // with more than one shot
  bool HasSkill(Skill* skill) const;
  bool HasPet(Pet* pet) const;
  bool HasArmorInInventory(int index);

  std::map<int, bool> levelChests;  // opened or not, by the level before it
  std::map<Weapon*, int> weapons;   // owned, with their shots
  std::vector<Armor*> armors;
  std::map<Skill*, int> skills;  // owned, with their level
  std::map<Pet*, int> pets;
  std::vector<Weapon*> unlockedWeapons;  // may be bought
  std::vector<Armor*> unlockedArmors;
  std::vector<Skill*> unlockedSkills;
  std::vector<Pet*> unlockedPets;
  std::vector<AnyItem> newShopItems;  // can be had there, and not yet looked at
  void SetSeen(const AnyItem& item);

  // --- Equipment. Empty places give nothing.
  Weapon* EquippedWeapon(int slot) const { return equippedWeapons.at(slot - 1); }  // 1 to 3
  Skill* EquippedSkill(int slot) const { return equippedSkills.at(slot - 1); }     // 1 to 3
  Armor* EquippedArmor() const { return equippedArmor; }
  Armor* EquippedHelmet() const { return equippedHelmet; }
  Pet* GetPet() const { return equippedPet; }
  bool IsEquipped(const AnyItem& item) const;
  // Into the first free place, or into that of another one, the third of weapons and skills. False where it
  // found none.
  bool Equip(const AnyItem& item, bool replaces);
  void Unequip(const AnyItem& item);
  // Takes the first free place; an occupied one only where it is forced.
  void EquipWeapon(Weapon* weapon, bool forcedEquip2, bool forcedEquip3);
  void EquipSkill(Skill* skill, bool forcedEquip1, bool forcedEquip2, bool forcedEquip3);
  void EquipArmor(Armor* armor, bool forceEquip);
  void EquipHelmet(Armor* helmet, bool forceEquip);
  void EquipPet(Pet* pet, bool forceEquip);
  void UnequipWeapon(Weapon* weapon);
  void UnequipSkill(Skill* skill);
  void UnequipArmor();
  void UnequipHelmet();
  void UnequipPet(Pet* pet);
  bool IsWeaponEquiped(const Weapon* weapon) const;
  bool IsSkillEquiped(const Skill* skill) const;
  bool IsArmorEquiped(const Armor* armor) const { return equippedArmor == armor; }
  bool IsHelmetEquiped(const Armor* helmet) const { return equippedHelmet == helmet; }
  bool IsPetEquiped(const Pet* pet) const { return equippedPet == pet; }
  Event<Weapon*, int> weaponEquiped;  // with its slot, 1 to 3

  // --- Mana, which comes back with time, also while the game is closed
  int CurrentMana() const { return currentMana; }
  void SetCurrentMana(std::int64_t mana);
  int MaxMana() const { return maxMana; }
  int Time_To_Gain_Mana_In_Seconds() const;
  float ManaTimeCounter() const { return timeCounter; }  // seconds that the next point has grown
  Event<int> manaChanged;

  void OnFrame() override;
  void OnPause(bool paused) override;

 protected:
  void InitManager() override;  // reads the databases, then builds the model

 private:
  void InitializeShopOverrides();
  void InitializeItems();
  void FindNewShopItems();
  void InitializeEquipment();
  void InitializeMana();
  void EquipNew(const Grant& grant);
  void SetGold(std::int64_t amount);
  void SetGems(std::int64_t amount);
  void Add(const Weapon& weapon);
  void Add(const Armor& armor);
  void Add(const Skill& skill);
  void Add(const Pet& pet);
  void Unlock(const Weapon& weapon);
  void Unlock(const Armor& armor);
  void Unlock(const Skill& skill);
  void Unlock(const Pet& pet);
  bool IsManaFull() const { return currentMana >= maxMana; }
  void SetMaxMana(int mana);
  void CatchUpMana(std::int64_t elapsedSeconds);
  void StampMana(int secondsAgo = 0) const;

  int initialMaxMana = 10;
  int manaRechargeTime = 180;

  std::int64_t gold = 0, gems = 0;
  float currentSessionTime = 0;  // played and not yet saved

  std::array<Weapon*, 3> equippedWeapons{};
  std::array<Skill*, 3> equippedSkills{};
  Armor* equippedArmor = nullptr;
  Armor* equippedHelmet = nullptr;
  Pet* equippedPet = nullptr;

  int maxMana = 0, currentMana = 0;
  float timeCounter = 0;
  bool isMinimized = false;
};

}  // namespace quill
