// What the player can own: weapons, armour, skills and pets. The tables are under assets/data/economy; names
// and descriptions for the player are the outfit texts with the item's name as their id.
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

  ItemName name;  // unique; the key of saved values and of the item's texts, never shown and never renamed
  int id = 0;     // unique within its table; the key of ownership and equipment in the save
  SpriteName imageRef;
  bool availableInShop = true;
  bool isPremiumItem = false;  // locked until it is unlocked for gems or comes with a pack
  bool isSpecial = false;      // in the shop only once the player owns it
  int price = 0;
  int unlockStarAmount = 0;  // for pets: keys
  int unlockPrice = 0;       // in gems
  std::string trialLevel;
};

struct Pet;

struct Weapon : GameItem {
  static void Describe(Type<Weapon>& type);
  int ShotsWith(const Pet* pet) const;  // in a level; he may have none

  SpriteName projectileImageRef;
  float gravityScale = 0;      // of the dotted path
  float projectileRadius = 0;  // of the dotted path
  int projectilePriceInGame = 0;
  bool projectileCostGold = false;  // else gems
  int maxAmmo = 0;                  // with which every level begins
  float force = 0;                  // added to every shot's pull
  float forceMultiplyer = 0;
  TemplateName weaponType;        // what he holds
  TemplateName projectileInPool;  // none for a beam
  TemplateName shotSparkInPool;
  SoundName shootSound;
  SoundName equipSound;
  float spreadMultiplier = 0;
  float volleySize = 0;
  float projectileIconScale = 1;
  float projectileIconTurn = 0;          // degrees
  bool heldAtHip = false;                // like the minigun
  bool alwaysAtFullForce = false;        // however short the pull
  bool sparkStaysAtMuzzle = false;       // and moves with it
  bool UseExactAmountAndPrices = false;  // the offers for more shots follow the five figures below
  int GameProjectileAmount1 = 0, GameProjectileAmount2 = 0, GameProjectileAmount3 = 0;
  int GameProjectilesPrice1 = 0, GameProjectilesPrice2 = 0;
};

struct Armor : GameItem {
  static void Describe(Type<Armor>& type);

  ArmorType armorType{};
  int goldReward = 0;    // comes back to whoever buys it in a set
  std::string armorSet;  // "Viking": whose sheet in assets/art/armour dresses him
  int healthBonus = 0;
  int manaBonus = 0;
  SoundName equipSound;
};

struct Skill : GameItem {
  static void Describe(Type<Skill>& type);
  int ManaCostWith(const Pet* pet) const;

  int manaCost = 0;
  float effectDuration = 0;  // seconds; a negative value shows no countdown
  SkillType skillType{};
  TemplateName aim;  // that a finger draws out of the book; none for a skill that starts at once
};

struct Pet : GameItem {
  static void Describe(Type<Pet>& type);

  TemplateName petType;  // "Bat"; "BatFigure" is how menus show him
  int healthBonus = 0;
  int manaBonus = 0;
  SoundName equipSound;
  float extraForce = 0;                   // of every pull
  int extraRockets = 0;                   // for the basic bazooka
  int extraGems = 0;                      // with a level's third star
  int savedMana = 0;                      // each time that he uses a skill
  std::optional<SkillType> cheaperSkill;  // only this one
  int extraAimedShots = 0;                // with one aim assist
  int smallMeteors = 0;                   // that fall in place of the big one
  int extraStorms = 0;                    // that rage together with a thunderstorm
};

}  // namespace quill
