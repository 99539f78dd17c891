// What levels, chests, days, packs and ads pay. The tables are under assets/data/economy.
#pragma once

#include <vector>

#include "engine/data/names.h"
#include "engine/object/type.h"

namespace quill {

NAMED_ENUM(RewardType, Gold, Gems, Ammo, Armor, Weapon, Set)
NAMED_ENUM(ChestType, metal, gold, wooden, level, vip, silver, crystalGold)
NAMED_ENUM(ItemType, Gold, Crystals)
NAMED_ENUM(SocialMediaType, Facebook, TikTok, Youtube, Instagram, Discord, GooglePlay)

struct LevelReward {
  static void Describe(Type<LevelReward>& type);
  int GoldReward = 0, GemsReward = 0;
  int Star_1_reward = 0, Star_2_reward = 0, Star_3_reward = 0;
  int ExtraGold = 0, ExtraGems = 0;
};

// The gold of a lost level: Const, and LoseCoef times the share of stages passed times the level's gold.
struct LoseReward {
  static void Describe(Type<LoseReward>& type);
  float LoseCoef = 0;
  int Const = 0;
};

struct AmountRange {
  static void Describe(Type<AmountRange>& type);
  int x = 0;
  int y = 0;  // never drawn
};

struct ChestRewards {
  static void Describe(Type<ChestRewards>& type);

  // Drawn anew with every call, rounded down to the step.
  int GetRandomGold() const;
  int GetRandomGems() const;
  int GetRandomAmmo() const;  // for each of ammoRewards weapons
  ChestRewards DoubleContents() const;

  AmountRange Gold{10, 100};
  int goldRandomStep = 0;
  AmountRange Gems{2, 10};
  int gemsRandomStep = 0;
  AmountRange Ammo{2, 20};
  int ammoRandomStep = 0;
  int ammoRewards = 0;
  int helmetId = -1, armorId = -1, weaponId = -1;  // -1: none
};

// Stands on the map's path after a level.
struct LevelChest : ChestRewards {
  static void Describe(Type<LevelChest>& type);
  ChestType chestType{};
  int unlockAfterLevel = 0;
};

struct AdReward {
  static void Describe(Type<AdReward>& type);
  quill::RewardType RewardType{};
  int Amount = 0;
};

struct AdRewardsCollection {
  static void Describe(Type<AdRewardsCollection>& type);
  std::vector<AdReward> AdRewards;
};

struct SocialMediaReward {
  static void Describe(Type<SocialMediaReward>& type);
  SocialMediaType mediaType{};
  RewardType rewardType{};
  int reward = 0;
};

struct RewardsManager {
  static void Describe(Type<RewardsManager>& type);

  std::vector<LevelReward> levelRewards;  // by level number, from 0
  std::vector<LevelReward> towerLevelRewards;
  LoseReward loseLevelReward;
  std::vector<AdReward> supplyRewards;
  std::vector<AdReward> dailyRewards;
  ChestRewards weeklyChest;
  ChestRewards returnReward;
  ChestRewards vipChest;
  std::vector<ChestRewards> beginnerChests2;
  std::vector<LevelChest> levelChests;
  std::vector<SocialMediaReward> socialMediaRewards;  // by SocialMediaType
  std::vector<int> subscribePanelLevels;
  std::vector<AdRewardsCollection> adRewards;
};

// What a tower level hands the player to shoot with.
struct TowerLevel {
  static void Describe(Type<TowerLevel>& type);
  int AmmoLimit = 0;
};

struct LevelsDatabase {
  std::vector<TowerLevel> towerLevels;  // by tower level number, from 0
};

}  // namespace quill
