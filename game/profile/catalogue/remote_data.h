// The settings that the game's makers may change from afar. Each is a record that comes as JSON with these
// names; RemoteConfigManager fills them. One that is empty means that its feature is off.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/fields.h"
#include "game/profile/catalogue/reward_data.h"

namespace quill {

struct RemotePlayIntro {
  static void Describe(Type<RemotePlayIntro>& type);
  bool PlayIntro = false;               // else the first launch goes straight into level 1
  bool ShowSubscriptionWindow = false;  // before the first scene of the first launch
};

struct LevelsForcingAds {
  static void Describe(Type<LevelsForcingAds>& type);
  std::vector<int> Levels;  // an ad comes after these
};

struct ChestData {
  static void Describe(Type<ChestData>& type);
  int Chest = 0;  // the level before the map's chest
  bool ForceAd = false;
  bool NoAdsOffer = false;  // after a forced ad
};

struct ChestsForcingAds {
  static void Describe(Type<ChestsForcingAds>& type);
  std::vector<ChestData> Chests;
};

struct BeginnerChestsData {
  static void Describe(Type<BeginnerChestsData>& type);
  bool ShowChest2 = false;
  bool ShowOnAllScenes = false;  // else in the main menu alone
};

// Times of day are hours × 100 + minutes.
struct NotificationSettings {
  static void Describe(Type<NotificationSettings>& type);
  bool NotificationsEnabled = false;
  bool DailyRewardNotificationEnabled = false;
  int DailyWorkDayTime = 0;
  int DailyWeekEndTime = 0;
  bool ReturnRewardNotificationEnabled = false;
  bool IsReturnRewardRepeatable = false;
  int ReturnRewardAfterDays = 0;
  int ReturnWorkDayTime = 0;
  int ReturnWeekEndTime = 0;
};

struct SubscriptionSettings {
  static void Describe(Type<SubscriptionSettings>& type);
  bool SubscriptionsEnabled = false;
  bool StartingDemonstrationEnabled = false;  // the main menu offers it at launches
  int StartingDemonstrationFrequency = 0;     // at every so many of them
};

struct DailyRewardSettings {
  static void Describe(Type<DailyRewardSettings>& type);
  bool StartingDemonstrationEnabled = false;
};

struct AdsRewardSettings {
  static void Describe(Type<AdsRewardSettings>& type);
  bool NewDesignEnabled = false;
  int RewardsVariant = 0;
};

struct PrincessSettings {
  static void Describe(Type<PrincessSettings>& type);
  int Season = 0;  // whose map holds the tower: 1, 2 or 5
  bool UnlockPets = false;
};

struct ShopItemPriceAndConditionOverride {
  static void Describe(Type<ShopItemPriceAndConditionOverride>& type);
  std::optional<bool> IsPremiumItem;
  std::optional<int> ToUnlock;  // stars
  std::optional<int> PurchasePrice;
  std::optional<int> UnlockPrice;
};

struct RewardedChestConfig {
  static void Describe(Type<RewardedChestConfig>& type);
  std::vector<RewardData> GetRewards() const;

  int Level = 0;  // it stands on the map after this one, and after those
  std::vector<int> DuplicateToLevels;
  std::vector<std::string> Items;
  std::optional<int> Gold;
  std::optional<int> Crystals;
  std::optional<int> MaxRewardedCount;  // not for players who have watched more ads
};

struct IapChestConfig {
  static void Describe(Type<IapChestConfig>& type);
  int Level = 0;
  bool IfNoPurchases = false;  // only for players who never bought anything
  std::string PackName;
};

struct CrystalPurchaseShopConfig {
  static void Describe(Type<CrystalPurchaseShopConfig>& type);
  std::string IapType;  // the store's id of the product
  int CrystalsCount = 0;
};

struct CrystalSalePurchaseShopConfig : CrystalPurchaseShopConfig {
  static void Describe(Type<CrystalSalePurchaseShopConfig>& type);
  std::string Discount;
};

struct CrystalsShopConfig {
  static void Describe(Type<CrystalsShopConfig>& type);
  std::map<std::string, CrystalPurchaseShopConfig> DefaultPurchases;  // by the button's number
  std::optional<CrystalSalePurchaseShopConfig> Sale3, Sale5;
};

struct AppOpenAdConfig {
  static void Describe(Type<AppOpenAdConfig>& type);
  bool IsEnabled = false;
  int GameStartAmountToEnable = 0;
  int ShowEachGameStart = 0;
};

struct MrecAdConfig {
  static void Describe(Type<MrecAdConfig>& type);
  bool IsEnabled = false;
  std::vector<int> ShowOnLevelsOnly;  // empty: on all
};

struct BannerAdConfig {
  static void Describe(Type<BannerAdConfig>& type);
  bool IsEnabled = false;
};

struct RemoteLevel {
  static void Describe(Type<RemoteLevel>& type);
  std::string name;
  int Id = 0;
  std::string LevelName;  // of the level's file
};

struct RemoteLevelData {
  static void Describe(Type<RemoteLevelData>& type);
  std::vector<RemoteLevel> Levels;  // entry k - 1 is played as level k
};

struct RemoteAimingData {
  static void Describe(Type<RemoteAimingData>& type);
  float Min = 0;             // shortest pull, and least force
  float Max = 0;             // longest pull, and most force
  float Speed = 0;           // of the pull
  int PointsAmount = 0;      // of the dotted path
  bool DisplayLast = false;  // the last shot's path stays
};

struct RemoteWeaponData {
  static void Describe(Type<RemoteWeaponData>& type);
  bool FreeProjectiles = false;
  int WeaponDBIndex = 0;  // the variant of the weapons' catalogue
};

namespace RemoteData {

inline int InterAdTime = 0;  // least seconds between two ads
inline bool ShowNoAdsIap = false;
inline std::optional<RemotePlayIntro> IntroData;
inline std::optional<quill::LevelsForcingAds> LevelsForcingAds;
inline std::optional<quill::ChestsForcingAds> ChestsForcingAds;
inline std::optional<quill::BeginnerChestsData> BeginnerChestsData;
inline std::optional<quill::NotificationSettings> NotificationSettings;
inline std::optional<quill::SubscriptionSettings> SubscriptionSettings;
inline std::optional<quill::DailyRewardSettings> DailyRewardSettings;
inline std::optional<quill::AdsRewardSettings> AdsRewardSettings;
inline std::optional<quill::PrincessSettings> PrincessSettings;
inline std::optional<std::map<std::string, ShopItemPriceAndConditionOverride>> ShopOverrides;  // lower case
inline std::optional<std::map<std::string, RewardedChestConfig>> RewardedChestsConfig;
inline std::optional<std::map<std::string, IapChestConfig>> IapChestsConfig;
inline std::optional<quill::CrystalsShopConfig> CrystalsShopConfig;
inline std::optional<quill::AppOpenAdConfig> AppOpenAdConfig;
inline std::optional<quill::MrecAdConfig> MrecAdConfig;
inline std::optional<quill::BannerAdConfig> BannerAdConfig;

inline std::optional<RemoteLevelData> Levels;
inline std::optional<RemoteAimingData> Aiming;
inline std::optional<RemoteWeaponData> WeaponData;

inline Event<> OnFetchComplete;  // all of the above is as fresh as it gets, or will not get fresher

}  // namespace RemoteData

// Of plain letters, whatever the language.
std::string LowerCase(std::string text);

// Reads a record or a map of records. What the text lacks keeps its first value, what the record does not
// know is passed over. Throws where the text is broken.
template <class T>
T ReadRecord(const Json& text) {
  ReadContext context("remote values", nullptr);
  T record;
  if constexpr (requires { typename T::mapped_type; }) {
    for (const auto& [key, value] : text.items()) record[key] = ReadRecord<typename T::mapped_type>(value);
  } else {
    for (const FieldInfo& field : TypeOf<T>().fields)
      if (const auto found = text.find(field.name); found != text.end() && !found->is_null())
        field.read(&record, *found, context);
  }
  return record;
}

}  // namespace quill
