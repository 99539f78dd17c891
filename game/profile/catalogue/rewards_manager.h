// The rewards for levels, chests, daily visits, packs and ads. The tables are in assets/data/economy.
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

// Gold for a lost level: Const + LoseCoef × (share of stages cleared) × (the level's gold).
struct LoseReward {
  static void Describe(Type<LoseReward>& type);
  float LoseCoef = 0;
  int Const = 0;
};

struct AmountRange {
  static void Describe(Type<AmountRange>& type);
  int x = 0;  // smallest amount
  int y = 0;  // one more than the largest amount
};

struct ChestRewards {
  static void Describe(Type<ChestRewards>& type);

  // Each call draws a new amount, rounded down to a multiple of the step.
  int GetRandomGold() const;
  int GetRandomGems() const;
  int GetRandomAmmo() const;  // for one weapon; the chest has shots for `ammoRewards` weapons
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

// A chest on the map's road, after a level.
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

  std::vector<LevelReward> levelRewards;  // index: level number
  std::vector<LevelReward> towerLevelRewards;
  LoseReward loseLevelReward;
  std::vector<AdReward> supplyRewards;
  std::vector<AdReward> dailyRewards;
  ChestRewards weeklyChest;
  ChestRewards returnReward;
  ChestRewards vipChest;
  std::vector<ChestRewards> beginnerChests2;
  std::vector<LevelChest> levelChests;
  std::vector<SocialMediaReward> socialMediaRewards;  // index: `SocialMediaType`
  std::vector<int> subscribePanelLevels;
  std::vector<AdRewardsCollection> adRewards;
};

// A room of the tower.
struct TowerLevel {
  static void Describe(Type<TowerLevel>& type);
  int AmmoLimit = 0;
};

struct LevelsDatabase {
  std::vector<TowerLevel> towerLevels;  // index: number of the room
};

}  // namespace quill
