#include "game/services/start/remote_config_manager.h"

#include "engine/data/number.h"
#include "engine/device/preferences.h"
#include "engine/device/remote_config.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"

namespace quill {

namespace {

constexpr int defaultInterAdTime = 72;
constexpr Storage::Number interTime{"interTime"};
constexpr int shortestInterAdTime = 30;
constexpr int longestInterAdTime = 130;
constexpr int defaultPrincessSeason = 5;

bool settingsLoaded = false;
bool applied = false;

std::string PreferencesKey(std::string_view key) { return "RD_" + std::string(key); }
std::string SaveKey(std::string_view key) { return "prefsKey_" + std::string(key); }

Json ParseRecord(const std::string& text) {
  Json read = Json::parse(text);
  if (!read.is_object()) throw std::invalid_argument("no record");
  return read;
}

// Parses `text` into `target`. Invalid text is logged and leaves `target` unchanged.
template <class T>
bool ParseValue(std::string_view name, const std::string& text, std::optional<T>& target) {
  try {
    target = ReadRecord<T>(ParseRecord(text));
    return true;
  } catch (const std::exception& error) {
    Log::Error("The remote value {} cannot be read: {}", name, error.what());
    return false;
  }
}

// Fills one record and saves its text under `saveKey`. The text is the fetched one or, once the tutorial has
// begun, the saved one. If it is missing or invalid, `standard` is used unless that is empty.
template <class T>
void ApplyValue(std::string_view key, const std::string& saveKey, const char* standard,
                std::optional<T>& target) {
  const bool isFirst = RemoteConfigManager::IsFirstGameStart();
  const std::string text = isFirst ? RemoteConfigManager::GetString(key) : Storage::GetString(saveKey);
  const bool isPresent = text.size() >= 2;
  if (isPresent && ParseValue(key, text, target))
    return Storage::SetString(saveKey, Storage::EscapeJsonForSave(text));
  if (*standard)
    ParseValue(key, standard, target);
  else if (!isPresent)
    target.reset();
  if (*standard || !isPresent) Storage::SetString(saveKey, standard);
}

// Saves the whole record, and each of its fields under a key of its own.
void SetRemoteWeaponData() {
  ApplyValue("weaponData", "cachedWeaponData", R"({"FreeProjectiles":true,"WeaponDBIndex":3})",
             RemoteData::WeaponData);
  Storage::SetInt("WeaponDBIndex", RemoteData::WeaponData->WeaponDBIndex);
  Storage::SetBool("FreeProjectiles", RemoteData::WeaponData->FreeProjectiles);
}

void SetRemoteInterAdTime() {
  const int wanted = RemoteConfigManager::IsFirstGameStart()
                         ? RemoteConfigManager::GetInt("Ad_impressions_time")
                         : interTime;
  RemoteData::InterAdTime =
      wanted == 0 ? defaultInterAdTime : std::clamp(wanted, shortestInterAdTime, longestInterAdTime);
  interTime = RemoteData::InterAdTime;
}

void SetPrincessData() {
  ApplyValue("Princess_Settings", "default_Princess_Settings", R"({"Season":5,"UnlockPets":false})",
             RemoteData::PrincessSettings);
  int& season = RemoteData::PrincessSettings->Season;
  if (season != 1 && season != 2) season = defaultPrincessSeason;
}

// Items are looked up by lower-case name, so two names that differ only in case are an error.
void FetchShopPricesAndConditions() {
  auto overrides = RemoteData::ShopOverrides;
  ApplyValue("ShopPricesAndConditions", SaveKey("ShopPricesAndConditions"), "", overrides);
  if (!overrides) return RemoteData::ShopOverrides.reset();
  std::map<std::string, ShopItemPriceAndConditionOverride> byName;
  for (const auto& [name, each] : *overrides)
    if (!byName.emplace(ToLowerCase(name), each).second)
      return Log::Error("The remote value ShopPricesAndConditions names {} twice", name);
  RemoteData::ShopOverrides = std::move(byName);
}

void FetchNoAdsIapConfig() {
  const std::string saveKey = SaveKey("ShowNoAdsIap");
  RemoteData::ShowNoAdsIap = RemoteConfigManager::IsFirstGameStart()
                                 ? RemoteConfigManager::GetBool("ShowNoAdsIap")
                                 : Storage::GetBool(saveKey);
  Storage::SetBool(saveKey, RemoteData::ShowNoAdsIap);
}

void ApplyAllValues() {
  SetRemoteWeaponData();
  ApplyValue("introData", "defaultIntroData", R"({"PlayIntro":true,"ShowSubscriptionWindow":false})",
             RemoteData::IntroData);
  SetRemoteInterAdTime();
  ApplyValue("Ad_between_levels", "default_Ad_between_levels", R"({"Levels":[]})",
             RemoteData::LevelsForcingAds);
  ApplyValue("Chest_on_Map_Inter", "default_Chest_on_Map_Inter", R"({"Chests":[]})",
             RemoteData::ChestsForcingAds);
  ApplyValue("Chest_5_Ads", "default_Chest_5_Ads", R"({"ShowChest2":false,"ShowOnAllScenes":false})",
             RemoteData::BeginnerChestsData);
  ApplyValue(
      "Notifications_Settings", "default_Notifications_Settings",
      R"({"NotificationsEnabled":false,"DailyRewardNotificationEnabled":false,"DailyWorkDayTime":0,)"
      R"("DailyWeekEndTime":0,"ReturnRewardNotificationEnabled":false,"IsReturnRewardRepeatable":false,)"
      R"("ReturnRewardAfterDays":0,"ReturnWorkDayTime":0,"ReturnWeekEndTime":0})",
      RemoteData::NotificationSettings);
  ApplyValue("Subscriptions_Settings", "default_Subscriptions_Settings",
             R"({"SubscriptionsEnabled":true,"StartingDemonstrationEnabled":false,)"
             R"("StartingDemonstrationFrequency":0})",
             RemoteData::SubscriptionSettings);
  ApplyValue("Daily_Reward", "default_Daily_Reward", R"({"StartingDemonstrationEnabled":false})",
             RemoteData::DailyRewardSettings);
  ApplyValue("Ads_Reward_Settings", "default_Ads_Reward_Settings",
             R"({"NewDesignEnabled":false,"RewardsVariant":0})", RemoteData::AdsRewardSettings);
  SetPrincessData();
  FetchShopPricesAndConditions();
  ApplyValue("RewardedChestsConfig", SaveKey("RewardedChestsConfig"), "", RemoteData::RewardedChestsConfig);
  ApplyValue("IapChestsConfig", SaveKey("IapChestsConfig"), "", RemoteData::IapChestsConfig);
  FetchNoAdsIapConfig();
  ApplyValue("CrystalsShopConfig", "CrystalsShopConfig", "", RemoteData::CrystalsShopConfig);
  ApplyValue("Intro_banner_options", SaveKey("Intro_banner_options"), "", RemoteData::AppOpenAdConfig);
  ApplyValue("Mrec_banner_options", SaveKey("Mrec_banner_options"), "", RemoteData::MrecAdConfig);
  ApplyValue("BannerAdConfig", SaveKey("BannerAdConfig"), "", RemoteData::BannerAdConfig);
}

// Stores the fetched values on the device, for later runs without a network.
void StoreLocalData() {
  for (const std::string& key : RemoteConfig::Keys())
    Preferences::SetString(PreferencesKey(key), RemoteConfigManager::GetString(key));
}

// The levels and the aiming values change with every fetch. All other settings stay the same after the
// tutorial.
void ApplyLevelAndAimingConfig() {
  const std::string levels = RemoteConfigManager::GetString("levelData");
  if (levels.size() >= 2) ParseValue("levelData", levels, RemoteData::Levels);
  const std::string aim = RemoteConfigManager::GetString("aimData");
  if (aim.size() >= 2) ParseValue("aimData", aim, RemoteData::Aiming);
}

}  // namespace

COMPONENT(RemoteConfigManager);

bool RemoteConfigManager::IsFirstGameStart() { return !Storage::HasKey("analytics_tutorial_start"); }
bool RemoteConfigManager::SettingsLoaded() { return settingsLoaded; }

std::string RemoteConfigManager::GetString(std::string_view key) {
  std::string text = settingsLoaded ? RemoteConfig::Text(key) : "";
  return text.empty() ? Preferences::GetString(PreferencesKey(key)).value_or("") : text;
}

bool RemoteConfigManager::GetBool(std::string_view key) {
  const std::string text = ToLowerCase(GetString(key));
  for (const char* yes : {"1", "true", "t", "yes", "y", "on"})
    if (text == yes) return true;
  return false;
}

int RemoteConfigManager::GetInt(std::string_view key) {
  const std::string text = GetString(key);
  const auto number = ReadWholeNumber<std::int64_t>(text);
  if (!number && !text.empty()) Log::Error("The remote value {} is not an integer", key);
  return static_cast<int>(number.value_or(0));
}

void RemoteConfigManager::SetDefaultRCData() {
  if (!std::exchange(applied, true)) ApplyAllValues();
}

void RemoteConfigManager::ResetDefaultRCData() {
  applied = false;
  SetDefaultRCData();
}

void RemoteConfigManager::FetchAppOpenConfig() {
  const std::string text = Storage::GetString(SaveKey("Intro_banner_options"));
  if (!text.empty()) ParseValue("Intro_banner_options", text, RemoteData::AppOpenAdConfig);
}

void RemoteConfigManager::FetchMrecAdConfig() {
  const std::string text = Storage::GetString(SaveKey("Mrec_banner_options"));
  if (!text.empty()) ParseValue("Mrec_banner_options", text, RemoteData::MrecAdConfig);
}

// Applies the saved settings before the store opens, because it may deliver gems that were paid late. The
// settings decide how many there are.
void RemoteConfigManager::OnStart() {
  if (!IsFirstGameStart()) SetDefaultRCData();
}

void RemoteConfigManager::FetchCompleteHandle(bool success) {
  settingsLoaded = success;
  if (success) {
    StoreLocalData();
    ApplyLevelAndAimingConfig();
  }
  Preferences::Flush();
  SetDefaultRCData();
  RemoteData::OnFetchComplete.Raise();
}

void RemoteConfigManager::Reset() { settingsLoaded = applied = false; }

}  // namespace quill
