// The player's progress and possessions. All values that are saved live in `Storage` only; this class keeps
// no copies of them.
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <span>

#include "engine/object/singleton.h"
#include "game/base/manager.h"
#include "game/profile/catalogue/item_database.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/grant.h"
#include "game/profile/save/storage.h"

namespace quill {

// Saved by number, so the order must not change.
enum class ItemOwnership { None, Unlocked, Owned };

// Equipment slots. Saved by name.
NAMED_ENUM(EquipmentPlace, Weapon1, Weapon2, Weapon3, Helmet, Armor, Skill1, Skill2, Skill3, Pet)

class PlayerProgress : public Manager, public Singleton<PlayerProgress> {
 public:
  static void Describe(Type<PlayerProgress>& type);

  void Initialize();    // runs at every scene change
  void ReInitialize();  // to be called after another save was loaded
  void InitializeShopOverridesAndItems();

  WeaponsManager weaponsManager;
  ArmorsManager armorsManager;
  SkillManager skillsManager;
  PetsManager petsManager;
  RewardsManager rewardsManager;
  LevelsDatabase levelsDatabase;

  // --- Giving and paying
  // Applies the whole grant and saves it in one step, so that nothing is lost if the game quits afterwards.
  // Returns false and changes nothing if the player can't afford it, or if a grant with the key `onlyOnceFor`
  // was given before.
  bool Give(const Grant& grant, const std::string& onlyOnceFor = {});
  Event<> itemsChanged;  // ownership or equipment has changed

  static std::int64_t Gold() { return std::max<std::int64_t>(gold, 0); }
  static std::int64_t Gems() { return std::max<std::int64_t>(gems, 0); }
  Event<> moneyChanged;

  // --- Purchases
  static bool IsBought(PurchaseType pack);
  static void SetBought(PurchaseType pack);
  static constexpr Storage::Flag HasBoughtAnything{"Store_bool_HasMadeAnyPurchase"};

  // False during the first launch, true from the second on. Missing before the first.
  static constexpr Storage::Flag hasStartedBefore{"IntroPlayed"};

  // --- Number of ads watched: rewarded videos, and interstitials between scenes
  static constexpr Storage::Number rewardedAdsWatched{"RewardedAdsWatched"},
      interstitialAdsWatched{"InterAdsWatched"};

  // --- One-time hints and events
  static constexpr Storage::Flag HintOpenShop{"HintOpenShop"}, HintOpenSkills{"HintOpenSkills"},
      HintOpenPets{"HintOpenPets"}, HintSwitchWeapons{"HintSwitchWeapons"},
      HintOpenSkillsBook{"HintOpenSkillsBook"}, HintUseSkill{"HintUseSkill"},
      HintOpenWorldMap{"HintOpenWorldMap"};
  static bool GetHintSeason(int season);  // seasons 2 to 6; false for all others
  static void SetHintSeason(int season, bool value);
  static constexpr Storage::Flag RateUsAfterLevel5{"Rate5"}, RateUsAfterLevel10{"Rate10"},
      RateUsClicked{"RateUsClicked"};
  static constexpr Storage::Flag PrincessSaved{"PrincessSaved"}, PrincessTowerIntro{"PrincessTowerIntro"},
      PrincessTowerVisited{"princessTowerOpened"};

  // --- Unlocked by progress on the islands
  static bool TutorialPassed();
  static bool IsShopUnlocked();
  static bool IsMageRescued();
  // A character who has been rescued but hasn't introduced their part of the shop yet: the shopkeeper (0),
  // the mage (1) or the princess (2).
  static std::optional<int> CharacterToIntroduce();
  // True once the princess is rescued or, if the remote configuration says so, once the tower is open.
  static bool ArePetsForSale();

  // --- Play time, in seconds
  static constexpr Storage::Number totalPlaytime{"TotalPlaytime"};  // up to the last save
  void SaveTotalPlayTime(int addSeconds);
  int GetTotalPlaytime() const;

  // --- Items of all four kinds
  const std::vector<AnyItem>& AllItems() const { return allItems; }  // weapons, armor, skills, pets
  static ItemOwnership OwnershipOf(const AnyItem& item);
  static bool Owns(const AnyItem& item) { return OwnershipOf(item) == ItemOwnership::Owned; }
  // True if the item is for sale and the player hasn't looked at it yet. `starsOrKeys`: the player's keys if
  // the item is a pet, otherwise the player's stars.
  static bool IsForSaleAndUnseen(const AnyItem& item, int starsOrKeys);
  std::vector<AnyItem> NewShopItems() const;
  void MarkAsSeen(const AnyItem& item);
  Event<> itemSeen;
  // How often the player has received a skill. Owning it once is enough to use it; the older shop sells it
  // repeatedly.
  static int TimesReceived(const Skill& skill) { return Storage::GetInt(skill.name); }

  // --- Spare shots
  // Spare shots are rewards. The player fires them when a weapon's regular ammunition is used up. Unused ones
  // are kept for the next level.
  static int SpareShotsFor(const Weapon& weapon);
  static void SpendSpareShot(const Weapon& weapon) { AddSpareShots(weapon, -1); }
  // The weapons that spare shots can be given for: all owned ones except the first, unless it is the only
  // one.
  std::vector<Weapon*> WeaponsForSpareShots() const;
  Event<> spareShotsGiven;

  // --- Equipment. Returns null or nullopt for empty slots. `slot` is 1 to 3.
  // The slots that fit an item, in the order in which they are filled.
  static std::span<const EquipmentPlace> EquipmentPlacesFor(const AnyItem& item);
  std::optional<AnyItem> EquippedItem(EquipmentPlace place) const;
  Weapon* EquippedWeapon(int slot) const { return EquippedAs<Weapon>(EquipmentPlace::Weapon1, slot); }
  Skill* EquippedSkill(int slot) const { return EquippedAs<Skill>(EquipmentPlace::Skill1, slot); }
  Armor* EquippedArmor() const { return EquippedAs<Armor>(EquipmentPlace::Armor); }
  Armor* EquippedHelmet() const { return EquippedAs<Armor>(EquipmentPlace::Helmet); }
  Pet* GetPet() const { return EquippedAs<Pet>(EquipmentPlace::Pet); }
  bool IsEquipped(const AnyItem& item) const;
  // Puts the item into the first free slot. If all slots are taken, `replaces` decides: if true, the item
  // replaces the one in the last slot; if false, nothing changes and the function returns false.
  bool Equip(const AnyItem& item, bool replaces);
  void Unequip(const AnyItem& item);
  // Replaces the whole equipment except the pet. Slots missing from `carried` are emptied.
  void SaveCurrentEquipment(const std::map<EquipmentPlace, AnyItem>& carried);
  Event<Weapon*, int> weaponEquiped;  // the weapon and its slot, 1 to 3

  // --- Mana, which regenerates over time, even while the game is closed
  int CurrentMana() const { return currentMana; }
  void SetCurrentMana(std::int64_t mana);
  int MaxMana() const { return maxMana; }
  int Time_To_Gain_Mana_In_Seconds() const;
  // How long the next point of mana has been recharging, in seconds.
  float ManaRechargeElapsed() const { return timeCounter; }
  Event<int> manaChanged;

  void OnFrame() override;
  void OnPause(bool paused) override;

 protected:
  void InitManager() override;  // reads the item tables and the save

 private:
  template <class Item>
  Item* EquippedAs(EquipmentPlace first, int slot = 1) const {
    const auto item = EquippedItem(static_cast<EquipmentPlace>(static_cast<int>(first) + slot - 1));
    return item ? std::get<Item*>(*item) : nullptr;
  }

  void ListAllItems();
  void InitializeShopOverrides();
  void InitializeMana();
  static void AddOwnedItem(const AnyItem& item);
  static void Unlock(const AnyItem& item);
  static void AddSpareShots(const Weapon& weapon, int amount);
  void EquipAt(const AnyItem& item, EquipmentPlace place);
  void EquipNewItems(const Grant& grant);
  bool IsManaFull() const { return currentMana >= maxMana; }
  void SetMaxMana(int mana);
  void RegenerateMana();  // called every frame
  void AddRegeneratedMana(std::int64_t elapsedSeconds);

  int initialMaxMana = 10;
  int manaRechargeTime = 180;

  static constexpr Storage::Saved<std::int64_t> gold{"PlayerGold"}, gems{"PlayerGems"};
  float currentSessionTime = 0;  // play time not yet saved, in seconds

  std::vector<AnyItem> allItems;
  std::vector<GameItem> catalogue;  // copies of `allItems`, without remote overrides

  static constexpr Storage::Number maxMana{"MaxMana"}, currentMana{"CurrentMana"};
  float timeCounter = 0;
  bool isMinimized = false;
};

}  // namespace quill
