// The items that the player can own: weapons, armor, skills and pets. Their tables are in
// assets/data/economy, their translated names and descriptions in assets/texts/OutfitsLocalizations_*.xml.
#pragma once

#include <optional>
#include <string>

#include "engine/assets/names.h"
#include "engine/data/names.h"
#include "engine/object/type.h"

namespace quill {

NAMED_ENUM(ArmorType, Armor, Helmet)
NAMED_ENUM(SkillType, Meteorite, AimAssist, Bombardment, EnergyShield, Napalm, ThunderStorm, BunkerBomb, Nuke,
           Boost)

struct GameItem {
  virtual ~GameItem() = default;
  static void Describe(Type<GameItem>& type);

  ItemName name;  // unique key for saved values and texts; never displayed, and must never change
  int id = 0;     // unique within its table; saved for ownership and equipment
  SpriteName imageRef;
  bool availableInShop = true;
  bool isPremiumItem = false;  // unlocked with gems or by a pack, not with stars
  bool isSpecial = false;      // only listed in the shop if the player owns it
  int price = 0;
  int unlockStarAmount = 0;  // stars needed to unlock the item, or keys if it is a pet
  int unlockPrice = 0;       // in gems
  std::string trialLevel;
};

struct Pet;

struct Weapon : GameItem {
  static void Describe(Type<Weapon>& type);
  int ShotsWith(const Pet* pet) const;  // ammunition per level; `pet` may be null

  SpriteName projectileImageRef;
  float gravityScale = 0;      // used to calculate the aiming dots
  float projectileRadius = 0;  // used to calculate the aiming dots
  int projectilePriceInGame = 0;
  bool projectileCostGold = false;  // otherwise gems
  int maxAmmo = 0;                  // ammunition at the start of every level, without the pet's bonus
  float force = 0;                  // added to the force of every shot
  float forceMultiplyer = 0;
  TemplateName weaponType;        // template of the weapon in the postman's hands
  TemplateName projectileInPool;  // empty for beam weapons
  TemplateName shotSparkInPool;
  SoundName shootSound;
  SoundName equipSound;
  float spreadMultiplier = 0;
  float volleySize = 0;
  float projectileIconScale = 1;
  float projectileIconTurn = 0;          // degrees
  bool heldAtHip = false;                // like the minigun
  bool alwaysAtFullForce = false;        // ignores the length of the pull
  bool sparkStaysAtMuzzle = false;       // the muzzle flash moves with the weapon
  bool UseExactAmountAndPrices = false;  // offers for more shots use the five values below
  int GameProjectileAmount1 = 0, GameProjectileAmount2 = 0, GameProjectileAmount3 = 0;
  int GameProjectilesPrice1 = 0, GameProjectilesPrice2 = 0;
};

struct Armor : GameItem {
  static void Describe(Type<Armor>& type);

  ArmorType armorType{};
  int goldReward = 0;    // gold refunded to players who buy the whole set
  std::string armorSet;  // sheet in assets/art/armour, such as "Viking"
  int healthBonus = 0;
  int manaBonus = 0;
  SoundName equipSound;
};

struct Skill : GameItem {
  static void Describe(Type<Skill>& type);
  int ManaCostWith(const Pet* pet) const;

  int manaCost = 0;
  float effectDuration = 0;  // seconds; negative: no countdown is shown
  SkillType skillType{};
  TemplateName aim;  // the marker for choosing the target; empty for skills that start at once
};

struct Pet : GameItem {
  static void Describe(Type<Pet>& type);

  TemplateName petType;  // template in levels, such as "Bat"; menus show "BatFigure"
  int healthBonus = 0;
  int manaBonus = 0;
  SoundName equipSound;
  float extraForce = 0;                   // added to the force of every shot
  int extraRockets = 0;                   // more shots for the basic bazooka
  int extraGems = 0;                      // bonus for a level's third star
  int savedMana = 0;                      // reduces the mana cost of skills
  std::optional<SkillType> cheaperSkill;  // limits `savedMana` to this skill
  int extraAimedShots = 0;                // additional shots per level with the aim assist
  int smallMeteors = 0;                   // number of small meteors that replace the big one
  int extraStorms = 0;                    // 1 doubles the strikes of a thunderstorm, 2 triples them
};

}  // namespace quill
