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

#define FIELD(name) type.Field(#name, &Record::name)

void LevelReward::Describe(Type<LevelReward>& type) {
  using Record = LevelReward;
  FIELD(GoldReward);
  FIELD(GemsReward);
  FIELD(Star_1_reward);
  FIELD(Star_2_reward);
  FIELD(Star_3_reward);
  FIELD(ExtraGold);
  FIELD(ExtraGems);
}

void LoseReward::Describe(Type<LoseReward>& type) {
  using Record = LoseReward;
  FIELD(LoseCoef);
  FIELD(Const);
}

void AmountRange::Describe(Type<AmountRange>& type) {
  using Record = AmountRange;
  FIELD(x);
  FIELD(y);
}

void ChestRewards::Describe(Type<ChestRewards>& type) {
  using Record = ChestRewards;
  FIELD(Gold);
  FIELD(goldRandomStep);
  FIELD(Gems);
  FIELD(gemsRandomStep);
  FIELD(Ammo);
  FIELD(ammoRandomStep);
  FIELD(ammoRewards);
  FIELD(helmetId);
  FIELD(armorId);
  FIELD(weaponId);
}

void LevelChest::Describe(Type<LevelChest>& type) {
  using Record = LevelChest;
  type.Inherit<ChestRewards>();
  FIELD(chestType);
  FIELD(unlockAfterLevel);
}

void AdReward::Describe(Type<AdReward>& type) {
  using Record = AdReward;
  FIELD(RewardType);
  FIELD(Amount);
}

void AdRewardsCollection::Describe(Type<AdRewardsCollection>& type) {
  using Record = AdRewardsCollection;
  FIELD(AdRewards);
}

void SocialMediaReward::Describe(Type<SocialMediaReward>& type) {
  using Record = SocialMediaReward;
  FIELD(mediaType);
  FIELD(rewardType);
  FIELD(reward);
}

void RewardsManager::Describe(Type<RewardsManager>& type) {
  using Record = RewardsManager;
  FIELD(loseLevelReward);
  FIELD(supplyRewards);
  FIELD(dailyRewards);
  FIELD(weeklyChest);
  FIELD(returnReward);
  FIELD(vipChest);
  FIELD(beginnerChests2);
  FIELD(levelChests);
  FIELD(socialMediaRewards);
  FIELD(subscribePanelLevels);
  FIELD(adRewards);
}

void TowerLevel::Describe(Type<TowerLevel>& type) {
  using Record = TowerLevel;
  FIELD(AmmoLimit);
}

}  // namespace quill
