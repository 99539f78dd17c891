#include "game/profile/catalogue/remote_data.h"

namespace quill {

void RemotePlayIntro::Describe(Type<RemotePlayIntro>& type) {
  type.Fields<&RemotePlayIntro::PlayIntro, &RemotePlayIntro::ShowSubscriptionWindow>();
}

void LevelsForcingAds::Describe(Type<LevelsForcingAds>& type) { type.Fields<&LevelsForcingAds::Levels>(); }

void ChestData::Describe(Type<ChestData>& type) {
  type.Fields<&ChestData::Chest, &ChestData::ForceAd, &ChestData::NoAdsOffer>();
}

void ChestsForcingAds::Describe(Type<ChestsForcingAds>& type) { type.Fields<&ChestsForcingAds::Chests>(); }

void BeginnerChestsData::Describe(Type<BeginnerChestsData>& type) {
  type.Fields<&BeginnerChestsData::ShowChest2, &BeginnerChestsData::ShowOnAllScenes>();
}

void NotificationSettings::Describe(Type<NotificationSettings>& type) {
  type.Fields<&NotificationSettings::NotificationsEnabled,
              &NotificationSettings::DailyRewardNotificationEnabled, &NotificationSettings::DailyWorkDayTime,
              &NotificationSettings::DailyWeekEndTime, &NotificationSettings::ReturnRewardNotificationEnabled,
              &NotificationSettings::IsReturnRewardRepeatable, &NotificationSettings::ReturnRewardAfterDays,
              &NotificationSettings::ReturnWorkDayTime, &NotificationSettings::ReturnWeekEndTime>();
}

void SubscriptionSettings::Describe(Type<SubscriptionSettings>& type) {
  type.Fields<&SubscriptionSettings::SubscriptionsEnabled,
              &SubscriptionSettings::StartingDemonstrationEnabled,
              &SubscriptionSettings::StartingDemonstrationFrequency>();
}

void DailyRewardSettings::Describe(Type<DailyRewardSettings>& type) {
  type.Fields<&DailyRewardSettings::StartingDemonstrationEnabled>();
}

void AdsRewardSettings::Describe(Type<AdsRewardSettings>& type) {
  type.Fields<&AdsRewardSettings::NewDesignEnabled, &AdsRewardSettings::RewardsVariant>();
}

void PrincessSettings::Describe(Type<PrincessSettings>& type) {
  type.Fields<&PrincessSettings::Season, &PrincessSettings::UnlockPets>();
}

void ShopItemPriceAndConditionOverride::Describe(Type<ShopItemPriceAndConditionOverride>& type) {
  type.Fields<&ShopItemPriceAndConditionOverride::IsPremiumItem, &ShopItemPriceAndConditionOverride::ToUnlock,
              &ShopItemPriceAndConditionOverride::PurchasePrice,
              &ShopItemPriceAndConditionOverride::UnlockPrice>();
}

void RewardedChestConfig::Describe(Type<RewardedChestConfig>& type) {
  type.Fields<&RewardedChestConfig::Level, &RewardedChestConfig::DuplicateToLevels,
              &RewardedChestConfig::Items, &RewardedChestConfig::Gold, &RewardedChestConfig::Crystals,
              &RewardedChestConfig::MaxRewardedCount>();
}

void IapChestConfig::Describe(Type<IapChestConfig>& type) {
  type.Fields<&IapChestConfig::Level, &IapChestConfig::IfNoPurchases, &IapChestConfig::PackName>();
}

void CrystalPurchaseShopConfig::Describe(Type<CrystalPurchaseShopConfig>& type) {
  type.Fields<&CrystalPurchaseShopConfig::IapType, &CrystalPurchaseShopConfig::CrystalsCount>();
}

void CrystalSalePurchaseShopConfig::Describe(Type<CrystalSalePurchaseShopConfig>& type) {
  type.Inherit<CrystalPurchaseShopConfig>();
  type.Fields<&CrystalSalePurchaseShopConfig::Discount>();
}

void CrystalsShopConfig::Describe(Type<CrystalsShopConfig>& type) {
  type.Fields<&CrystalsShopConfig::DefaultPurchases, &CrystalsShopConfig::Sale3,
              &CrystalsShopConfig::Sale5>();
}

void AppOpenAdConfig::Describe(Type<AppOpenAdConfig>& type) {
  type.Fields<&AppOpenAdConfig::IsEnabled, &AppOpenAdConfig::GameStartAmountToEnable,
              &AppOpenAdConfig::ShowEachGameStart>();
}

void MrecAdConfig::Describe(Type<MrecAdConfig>& type) {
  type.Fields<&MrecAdConfig::IsEnabled, &MrecAdConfig::ShowOnLevelsOnly>();
}

void BannerAdConfig::Describe(Type<BannerAdConfig>& type) { type.Fields<&BannerAdConfig::IsEnabled>(); }

void RemoteLevel::Describe(Type<RemoteLevel>& type) {
  type.Fields<&RemoteLevel::name, &RemoteLevel::Id, &RemoteLevel::LevelName>();
}

void RemoteLevelData::Describe(Type<RemoteLevelData>& type) { type.Fields<&RemoteLevelData::Levels>(); }

void RemoteAimingData::Describe(Type<RemoteAimingData>& type) {
  type.Fields<&RemoteAimingData::Min, &RemoteAimingData::Max, &RemoteAimingData::Speed,
              &RemoteAimingData::PointsAmount, &RemoteAimingData::DisplayLast>();
}

void RemoteWeaponData::Describe(Type<RemoteWeaponData>& type) {
  type.Fields<&RemoteWeaponData::FreeProjectiles, &RemoteWeaponData::WeaponDBIndex>();
}

std::string ToLowerCase(std::string text) {
  for (char& each : text)
    if (each >= 'A' && each <= 'Z') each += 'a' - 'A';
  return text;
}

std::vector<RewardData> RewardedChestConfig::GetRewards() const {
  std::vector<RewardData> rewards;
  for (const std::string& item : Items)
    if (!item.empty()) rewards.push_back({.ItemName = item});
  if (Gold.value_or(0) > 0) rewards.push_back({.Gold = Gold});
  if (Crystals.value_or(0) > 0) rewards.push_back({.Crystals = Crystals});
  return rewards;
}

}  // namespace quill
