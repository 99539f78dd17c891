#include "game/profile/catalogue/remote_data.h"

namespace quill {

void RemotePlayIntro::Describe(Type<RemotePlayIntro>& type) {
  type.AddFields<&RemotePlayIntro::PlayIntro, &RemotePlayIntro::ShowSubscriptionWindow>();
}

void LevelsForcingAds::Describe(Type<LevelsForcingAds>& type) { type.AddFields<&LevelsForcingAds::Levels>(); }

void ChestData::Describe(Type<ChestData>& type) {
  type.AddFields<&ChestData::Chest, &ChestData::ForceAd, &ChestData::NoAdsOffer>();
}

void ChestsForcingAds::Describe(Type<ChestsForcingAds>& type) { type.AddFields<&ChestsForcingAds::Chests>(); }

void BeginnerChestsData::Describe(Type<BeginnerChestsData>& type) {
  type.AddFields<&BeginnerChestsData::ShowChest2, &BeginnerChestsData::ShowOnAllScenes>();
}

void NotificationSettings::Describe(Type<NotificationSettings>& type) {
  type.AddFields<
      &NotificationSettings::NotificationsEnabled, &NotificationSettings::DailyRewardNotificationEnabled,
      &NotificationSettings::DailyWorkDayTime, &NotificationSettings::DailyWeekEndTime,
      &NotificationSettings::ReturnRewardNotificationEnabled, &NotificationSettings::IsReturnRewardRepeatable,
      &NotificationSettings::ReturnRewardAfterDays, &NotificationSettings::ReturnWorkDayTime,
      &NotificationSettings::ReturnWeekEndTime>();
}

void SubscriptionSettings::Describe(Type<SubscriptionSettings>& type) {
  type.AddFields<&SubscriptionSettings::SubscriptionsEnabled,
                 &SubscriptionSettings::StartingDemonstrationEnabled,
                 &SubscriptionSettings::StartingDemonstrationFrequency>();
}

void DailyRewardSettings::Describe(Type<DailyRewardSettings>& type) {
  type.AddFields<&DailyRewardSettings::StartingDemonstrationEnabled>();
}

void AdsRewardSettings::Describe(Type<AdsRewardSettings>& type) {
  type.AddFields<&AdsRewardSettings::NewDesignEnabled, &AdsRewardSettings::RewardsVariant>();
}

void PrincessSettings::Describe(Type<PrincessSettings>& type) {
  type.AddFields<&PrincessSettings::Season, &PrincessSettings::UnlockPets>();
}

void ShopItemPriceAndConditionOverride::Describe(Type<ShopItemPriceAndConditionOverride>& type) {
  type.AddFields<
      &ShopItemPriceAndConditionOverride::IsPremiumItem, &ShopItemPriceAndConditionOverride::ToUnlock,
      &ShopItemPriceAndConditionOverride::PurchasePrice, &ShopItemPriceAndConditionOverride::UnlockPrice>();
}

void RewardedChestConfig::Describe(Type<RewardedChestConfig>& type) {
  type.AddFields<&RewardedChestConfig::Level, &RewardedChestConfig::DuplicateToLevels,
                 &RewardedChestConfig::Items, &RewardedChestConfig::Gold, &RewardedChestConfig::Crystals,
                 &RewardedChestConfig::MaxRewardedCount>();
}

void IapChestConfig::Describe(Type<IapChestConfig>& type) {
  type.AddFields<&IapChestConfig::Level, &IapChestConfig::IfNoPurchases, &IapChestConfig::PackName>();
}

void CrystalPurchaseShopConfig::Describe(Type<CrystalPurchaseShopConfig>& type) {
  type.AddFields<&CrystalPurchaseShopConfig::IapType, &CrystalPurchaseShopConfig::CrystalsCount>();
}

void CrystalSalePurchaseShopConfig::Describe(Type<CrystalSalePurchaseShopConfig>& type) {
  type.InheritFrom<CrystalPurchaseShopConfig>();
  type.AddFields<&CrystalSalePurchaseShopConfig::Discount>();
}

void CrystalsShopConfig::Describe(Type<CrystalsShopConfig>& type) {
  type.AddFields<&CrystalsShopConfig::DefaultPurchases, &CrystalsShopConfig::Sale3,
                 &CrystalsShopConfig::Sale5>();
}

void AppOpenAdConfig::Describe(Type<AppOpenAdConfig>& type) {
  type.AddFields<&AppOpenAdConfig::IsEnabled, &AppOpenAdConfig::GameStartAmountToEnable,
                 &AppOpenAdConfig::ShowEachGameStart>();
}

void MrecAdConfig::Describe(Type<MrecAdConfig>& type) {
  type.AddFields<&MrecAdConfig::IsEnabled, &MrecAdConfig::ShowOnLevelsOnly>();
}

void BannerAdConfig::Describe(Type<BannerAdConfig>& type) { type.AddFields<&BannerAdConfig::IsEnabled>(); }

void RemoteLevel::Describe(Type<RemoteLevel>& type) {
  type.AddFields<&RemoteLevel::name, &RemoteLevel::Id, &RemoteLevel::LevelName>();
}

void RemoteLevelData::Describe(Type<RemoteLevelData>& type) { type.AddFields<&RemoteLevelData::Levels>(); }

void RemoteAimingData::Describe(Type<RemoteAimingData>& type) {
  type.AddFields<&RemoteAimingData::Min, &RemoteAimingData::Max, &RemoteAimingData::Speed,
                 &RemoteAimingData::PointsAmount, &RemoteAimingData::DisplayLast>();
}

void RemoteWeaponData::Describe(Type<RemoteWeaponData>& type) {
  type.AddFields<&RemoteWeaponData::FreeProjectiles, &RemoteWeaponData::WeaponDBIndex>();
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
