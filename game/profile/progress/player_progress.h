// What the player has achieved and owns. All of it stands in the store alone.
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <span>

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

// Where he carries and wears things. The members' names are part of the save.
NAMED_ENUM(EquipmentPlace, Weapon1, Weapon2, Weapon3, Helmet, Armor, Skill1, Skill2, Skill3, Pet)

class PlayerProgress : public Manager, public One<PlayerProgress> {
 public:
  static void Describe(Type<PlayerProgress>& type);

  void Initialize();    // at every change of scene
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
  Event<> itemsChanged;  // owned or worn ones

  static std::int64_t Gold() { return std::max<std::int64_t>(gold, 0); }
  static std::int64_t Gems() { return std::max<std::int64_t>(gems, 0); }
  Event<> moneyChanged;

  // --- Purchases that stay
  static bool IsBought(PurchaseType pack);
  static void SetBought(PurchaseType pack);
  static constexpr Storage::Flag HasBoughtAnything{"Store_bool_HasMadeAnyPurchase"};

  // --- Ads that he has watched: for a reward, and between two scenes
  static constexpr Storage::Number videosWatched{"RewardedAdsWatched"}, adsWatched{"InterAdsWatched"};

  // --- Things that happen once
  static constexpr Storage::Flag HintOpenShop{"HintOpenShop"}, HintOpenSkills{"HintOpenSkills"},
      HintOpenPets{"HintOpenPets"}, HintSwitchWeapons{"HintSwitchWeapons"},
      HintOpenSkillsBook{"HintOpenSkillsBook"}, HintUseSkill{"HintUseSkill"},
      HintOpenWorldMap{"HintOpenWorldMap"};
  static bool GetHintSeason(int season);  // seasons 2 to 6; others are always false
  static void SetHintSeason(int season, bool value);
  static constexpr Storage::Flag RateUsAfterLevel5{"Rate5"}, RateUsAfterLevel10{"Rate10"},
      RateUsClicked{"RateUsClicked"};
  static constexpr Storage::Flag PrincessSaved{"PrincessSaved"}, PrincessTowerIntro{"PrincessTowerIntro"},
      PrincessTowerVisited{"princessTowerOpened"};

  // --- What the way over the islands has opened
  static bool TutorialPassed() { return Ladder::islands.Won() > 0; }
  static bool IsShopUnlocked() { return Ladder::islands.Won() >= OpensAfter::shop; }
  static bool IsMageFree() { return Ladder::islands.Won() >= OpensAfter::skills; }
  // Who has been rescued and has not yet shown his part of the shop: the keeper (0), the mage or the
  // princess.
  static std::optional<int> NewShopFriend();
  static bool ArePetsSold();  // by the princess, or as soon as her tower is open

  // --- Play time, in seconds
  static constexpr Storage::Number totalPlaytime{"TotalPlaytime"};  // up to the last time that it was saved
  void SaveTotalPlayTime(int addSeconds);
  int GetTotalPlaytime() const;

  // --- Items of all four kinds. How he stands to them is kept in the store alone.
  const std::vector<AnyItem>& AllItems() const { return allItems; }  // of the catalogue, kind by kind
  static ItemOwnership OwnershipOf(const AnyItem& item);
  static bool Owns(const AnyItem& item) { return OwnershipOf(item) == ItemOwnership::Owned; }
  // The shop has it, and he hasn't looked at it yet. So many stars, or keys for a pet, has he collected.
  static bool IsNew(const AnyItem& item, int collected);
  std::vector<AnyItem> NewShopItems() const;
  void SetSeen(const AnyItem& item);
  Event<> itemSeen;
  // How often he has got a skill. Once is enough to use it; the older shop sells it again and again.
  static int AmountOf(const Skill& skill) { return Storage::GetInt(skill.name); }

  // --- Spare shots, as presents. They lie ready in every level beyond the weapon's full load and are fired
  // last: whoever doesn't need them still has them in the next one.
  static int SparesFor(const Weapon& weapon);
  static void SpendSpare(const Weapon& weapon) { AddSpares(weapon, -1); }
  // Whose shots make a present: those that he has. The first one's only where there is no other.
  std::vector<Weapon*> WeaponsForSpares() const;
  Event<> sparesGiven;

  // --- Equipment. Empty places give nothing; slots are 1 to 3.
  // Where such an item can go, the first choice first.
  static std::span<const EquipmentPlace> PlacesFor(const AnyItem& item);
  std::optional<AnyItem> Equipped(EquipmentPlace place) const;
  Weapon* EquippedWeapon(int slot) const { return EquippedAs<Weapon>(EquipmentPlace::Weapon1, slot); }
  Skill* EquippedSkill(int slot) const { return EquippedAs<Skill>(EquipmentPlace::Skill1, slot); }
  Armor* EquippedArmor() const { return EquippedAs<Armor>(EquipmentPlace::Armor); }
  Armor* EquippedHelmet() const { return EquippedAs<Armor>(EquipmentPlace::Helmet); }
  Pet* GetPet() const { return EquippedAs<Pet>(EquipmentPlace::Pet); }
  bool IsEquipped(const AnyItem& item) const;
  // Into the first free place, or into that of another one, the third of weapons and skills. False where it
  // found none.
  bool Equip(const AnyItem& item, bool replaces);
  void Unequip(const AnyItem& item);
  // All at once, except for the pet. Places that are not named are empty from then on.
  void SaveCurrentEquipment(const std::map<EquipmentPlace, AnyItem>& carried);
  Event<Weapon*, int> weaponEquiped;  // with its slot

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
  template <class Item>
  Item* EquippedAs(EquipmentPlace first, int slot = 1) const {
    const auto item = Equipped(static_cast<EquipmentPlace>(static_cast<int>(first) + slot - 1));
    return item ? std::get<Item*>(*item) : nullptr;
  }

  void ListItems();
  void InitializeShopOverrides();
  void InitializeMana();
  static void Own(const AnyItem& item);
  static void Unlock(const AnyItem& item);
  static void AddSpares(const Weapon& weapon, int amount);
  void PutOn(const AnyItem& item, EquipmentPlace place);
  void PutOnNew(const Grant& grant);
  bool IsManaFull() const { return currentMana >= maxMana; }
  void SetMaxMana(int mana);
  void GrowMana();  // as time goes by
  void CatchUpMana(std::int64_t elapsedSeconds);

  int initialMaxMana = 10;
  int manaRechargeTime = 180;

  static constexpr Storage::Saved<std::int64_t> gold{"PlayerGold"}, gems{"PlayerGems"};
  float currentSessionTime = 0;  // played and not yet saved

  std::vector<AnyItem> allItems;
  std::vector<GameItem> catalogue;  // the same ones as the tables have them

  static constexpr Storage::Number maxMana{"MaxMana"}, currentMana{"CurrentMana"};
  float timeCounter = 0;
  bool isMinimized = false;
};

}  // namespace quill
