#include "game/profile/catalogue/rewards_manager.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"

namespace quill {

namespace {

int Draw(AmountRange range, int step) {
  const int amount = Random::Range(range.x, range.y);
  return step >= 1 ? amount / step * step : amount;
}

AmountRange Twice(AmountRange range) { return {range.x * 2, range.y * 2}; }

}  // namespace

int ChestRewards::GetRandomGold() const { return Draw(Gold, goldRandomStep); }
int ChestRewards::GetRandomGems() const { return Draw(Gems, gemsRandomStep); }
int ChestRewards::GetRandomAmmo() const { return Draw(Ammo, ammoRandomStep); }

ChestRewards ChestRewards::DoubleContents() const {
  ChestRewards doubled = *this;
  doubled.Gold = Twice(Gold);
  doubled.Gems = Twice(Gems);
  doubled.Ammo = Twice(Ammo);
  doubled.goldRandomStep = doubled.gemsRandomStep = doubled.ammoRandomStep = 0;
  return doubled;
}

void LevelReward::Describe(Type<LevelReward>& type) {
  type.AddFields<&LevelReward::GoldReward, &LevelReward::GemsReward, &LevelReward::Star_1_reward,
                 &LevelReward::Star_2_reward, &LevelReward::Star_3_reward, &LevelReward::ExtraGold,
                 &LevelReward::ExtraGems>();
}

void LoseReward::Describe(Type<LoseReward>& type) {
  type.AddFields<&LoseReward::LoseCoef, &LoseReward::Const>();
}

void AmountRange::Describe(Type<AmountRange>& type) { type.AddFields<&AmountRange::x, &AmountRange::y>(); }

void ChestRewards::Describe(Type<ChestRewards>& type) {
  type.AddFields<&ChestRewards::Gold, &ChestRewards::goldRandomStep, &ChestRewards::Gems,
                 &ChestRewards::gemsRandomStep, &ChestRewards::Ammo, &ChestRewards::ammoRandomStep,
                 &ChestRewards::ammoRewards, &ChestRewards::helmetId, &ChestRewards::armorId,
                 &ChestRewards::weaponId>();
}

void LevelChest::Describe(Type<LevelChest>& type) {
  type.InheritFrom<ChestRewards>();
  type.AddFields<&LevelChest::chestType, &LevelChest::unlockAfterLevel>();
}

void AdReward::Describe(Type<AdReward>& type) { type.AddFields<&AdReward::RewardType, &AdReward::Amount>(); }

void AdRewardsCollection::Describe(Type<AdRewardsCollection>& type) {
  type.AddFields<&AdRewardsCollection::AdRewards>();
}

void SocialMediaReward::Describe(Type<SocialMediaReward>& type) {
  type.AddFields<&SocialMediaReward::mediaType, &SocialMediaReward::rewardType, &SocialMediaReward::reward>();
}

void RewardsManager::Describe(Type<RewardsManager>& type) {
  type.AddFields<&RewardsManager::loseLevelReward, &RewardsManager::supplyRewards,
                 &RewardsManager::dailyRewards, &RewardsManager::weeklyChest, &RewardsManager::returnReward,
                 &RewardsManager::vipChest, &RewardsManager::beginnerChests2, &RewardsManager::levelChests,
                 &RewardsManager::socialMediaRewards, &RewardsManager::subscribePanelLevels,
                 &RewardsManager::adRewards>();
}

void TowerLevel::Describe(Type<TowerLevel>& type) { type.AddFields<&TowerLevel::AmmoLimit>(); }

}  // namespace quill
