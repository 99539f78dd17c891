#include "game/profile/catalogue/remote_data.h"

namespace quill {

void RemotePlayIntro::Describe(Type<RemotePlayIntro>& type) {
  type.Field("PlayIntro", &RemotePlayIntro::PlayIntro);
  type.Field("ShowSubscriptionWindow", &RemotePlayIntro::ShowSubscriptionWindow);
}

void LevelsForcingAds::Describe(Type<LevelsForcingAds>& type) {
  type.Field("Levels", &LevelsForcingAds::Levels);
}

void ChestData::Describe(Type<ChestData>& type) {
  type.Field("Chest", &ChestData::Chest);
  type.Field("ForceAd", &ChestData::ForceAd);
  type.Field("NoAdsOffer", &ChestData::NoAdsOffer);
}

void ChestsForcingAds::Describe(Type<ChestsForcingAds>& type) {
  type.Field("Chests", &ChestsForcingAds::Chests);
}

void BeginnerChestsData::Describe(Type<BeginnerChestsData>& type) {
  type.Field("ShowChest2", &BeginnerChestsData::ShowChest2);
  type.Field("ShowOnAllScenes", &BeginnerChestsData::ShowOnAllScenes);
}

void NotificationSettings::Describe(Type<NotificationSettings>& type) {
  type.Field("NotificationsEnabled", &NotificationSettings::NotificationsEnabled);
  type.Field("DailyRewardNotificationEnabled", &NotificationSettings::DailyRewardNotificationEnabled);
  type.Field("DailyWorkDayTime", &NotificationSettings::DailyWorkDayTime);
  type.Field("DailyWeekEndTime", &NotificationSettings::DailyWeekEndTime);
  type.Field("ReturnRewardNotificationEnabled", &NotificationSettings::ReturnRewardNotificationEnabled);
  type.Field("IsReturnRewardRepeatable", &NotificationSettings::IsReturnRewardRepeatable);
  type.Field("ReturnRewardAfterDays", &NotificationSettings::ReturnRewardAfterDays);
  type.Field("ReturnWorkDayTime", &NotificationSettings::ReturnWorkDayTime);
  type.Field("ReturnWeekEndTime", &NotificationSettings::ReturnWeekEndTime);
}

void SubscriptionSettings::Describe(Type<SubscriptionSettings>& type) {
  type.Field("SubscriptionsEnabled", &SubscriptionSettings::SubscriptionsEnabled);
  type.Field("StartingDemonstrationEnabled", &SubscriptionSettings::StartingDemonstrationEnabled);
  type.Field("StartingDemonstrationFrequency", &SubscriptionSettings::StartingDemonstrationFrequency);
}

void DailyRewardSettings::Describe(Type<DailyRewardSettings>& type) {
  type.Field("StartingDemonstrationEnabled", &DailyRewardSettings::StartingDemonstrationEnabled);
}

void AdsRewardSettings::Describe(Type<AdsRewardSettings>& type) {
  type.Field("NewDesignEnabled", &AdsRewardSettings::NewDesignEnabled);
  type.Field("RewardsVariant", &AdsRewardSettings::RewardsVariant);
}

void PrincessSettings::Describe(Type<PrincessSettings>& type) {
  type.Field("Season", &PrincessSettings::Season);
  type.Field("UnlockPets", &PrincessSettings::UnlockPets);
}

void ShopItemPriceAndConditionOverride::Describe(Type<ShopItemPriceAndConditionOverride>& type) {
  type.Field("IsPremiumItem", &ShopItemPriceAndConditionOverride::IsPremiumItem);
  type.Field("ToUnlock", &ShopItemPriceAndConditionOverride::ToUnlock);
  type.Field("PurchasePrice", &ShopItemPriceAndConditionOverride::PurchasePrice);
  type.Field("UnlockPrice", &ShopItemPriceAndConditionOverride::UnlockPrice);
}

void RewardedChestConfig::Describe(Type<RewardedChestConfig>& type) {
  type.Field("Level", &RewardedChestConfig::Level);
  type.Field("DuplicateToLevels", &RewardedChestConfig::DuplicateToLevels);
  type.Field("Items", &RewardedChestConfig::Items);
  type.Field("Gold", &RewardedChestConfig::Gold);
  type.Field("Crystals", &RewardedChestConfig::Crystals);
  type.Field("MaxRewardedCount", &RewardedChestConfig::MaxRewardedCount);
}

void IapChestConfig::Describe(Type<IapChestConfig>& type) {
  type.Field("Level", &IapChestConfig::Level);
  type.Field("IfNoPurchases", &IapChestConfig::IfNoPurchases);
  type.Field("PackName", &IapChestConfig::PackName);
}

void CrystalPurchaseShopConfig::Describe(Type<CrystalPurchaseShopConfig>& type) {
  type.Field("IapType", &CrystalPurchaseShopConfig::IapType);
  type.Field("CrystalsCount", &CrystalPurchaseShopConfig::CrystalsCount);
}

void CrystalSalePurchaseShopConfig::Describe(Type<CrystalSalePurchaseShopConfig>& type) {
  type.Inherit<CrystalPurchaseShopConfig>();
  type.Field("Discount", &CrystalSalePurchaseShopConfig::Discount);
}

void CrystalsShopConfig::Describe(Type<CrystalsShopConfig>& type) {
  type.Field("DefaultPurchases", &CrystalsShopConfig::DefaultPurchases);
  type.Field("Sale3", &CrystalsShopConfig::Sale3);
  type.Field("Sale5", &CrystalsShopConfig::Sale5);
}

void AppOpenAdConfig::Describe(Type<AppOpenAdConfig>& type) {
  type.Field("IsEnabled", &AppOpenAdConfig::IsEnabled);
  type.Field("GameStartAmountToEnable", &AppOpenAdConfig::GameStartAmountToEnable);
  type.Field("ShowEachGameStart", &AppOpenAdConfig::ShowEachGameStart);
}

void MrecAdConfig::Describe(Type<MrecAdConfig>& type) {
  type.Field("IsEnabled", &MrecAdConfig::IsEnabled);
  type.Field("ShowOnLevelsOnly", &MrecAdConfig::ShowOnLevelsOnly);
}

void BannerAdConfig::Describe(Type<BannerAdConfig>& type) {
  type.Field("IsEnabled", &BannerAdConfig::IsEnabled);
}

std::string LowerCase(std::string text) {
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
