// Settings that the developers can change on a server after release. They arrive as JSON with these field
// names, and `RemoteConfigManager` reads them. A feature without settings is off.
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
  bool PlayIntro = false;               // otherwise the first launch starts with level 1
  bool ShowSubscriptionWindow = false;  // the first launch begins with the membership offer
};

struct LevelsForcingAds {
  static void Describe(Type<LevelsForcingAds>& type);
  std::vector<int> Levels;  // an ad follows each of these
};

struct ChestData {
  static void Describe(Type<ChestData>& type);
  int Chest = 0;  // the level after which the chest stands on the map
  bool ForceAd = false;
  bool NoAdsOffer = false;  // offer to remove ads after a forced ad
};

struct ChestsForcingAds {
  static void Describe(Type<ChestsForcingAds>& type);
  std::vector<ChestData> Chests;
};

struct BeginnerChestsData {
  static void Describe(Type<BeginnerChestsData>& type);
  bool ShowChest2 = false;
  bool ShowOnAllScenes = false;  // otherwise in the main menu only
};

// Times of day are encoded as hours × 100 + minutes.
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
  bool StartingDemonstrationEnabled = false;  // the main menu opens the offer after some launches
  int StartingDemonstrationFrequency = 0;     // number of launches between two offers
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
  int Season = 0;  // the island with the tower: 1, 2 or 5
  bool UnlockPets = false;
};

struct ShopItemPriceAndConditionOverride {
  static void Describe(Type<ShopItemPriceAndConditionOverride>& type);
  std::optional<bool> IsPremiumItem;
  std::optional<int> ToUnlock;  // required stars
  std::optional<int> PurchasePrice;
  std::optional<int> UnlockPrice;
};

struct RewardedChestConfig {
  static void Describe(Type<RewardedChestConfig>& type);
  std::vector<RewardData> GetRewards() const;

  int Level = 0;  // the chest stands after this level, and again after those in `DuplicateToLevels`
  std::vector<int> DuplicateToLevels;
  std::vector<std::string> Items;
  std::optional<int> Gold;
  std::optional<int> Crystals;
  std::optional<int> MaxRewardedCount;  // hides the chest from players who have watched more videos
};

struct IapChestConfig {
  static void Describe(Type<IapChestConfig>& type);
  int Level = 0;
  bool IfNoPurchases = false;  // only for players who have never bought anything
  std::string PackName;
};

struct CrystalPurchaseShopConfig {
  static void Describe(Type<CrystalPurchaseShopConfig>& type);
  std::string IapType;    // product id in the store; empty: the button's own product
  int CrystalsCount = 0;  // 0: the button's own number
};

struct CrystalSalePurchaseShopConfig : CrystalPurchaseShopConfig {
  static void Describe(Type<CrystalSalePurchaseShopConfig>& type);
  std::string Discount;
};

struct CrystalsShopConfig {
  static void Describe(Type<CrystalsShopConfig>& type);
  std::map<std::string, CrystalPurchaseShopConfig> DefaultPurchases;  // key: number of the button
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
  std::vector<int> ShowOnLevelsOnly;  // empty: on all levels
};

struct BannerAdConfig {
  static void Describe(Type<BannerAdConfig>& type);
  bool IsEnabled = false;
};

struct RemoteLevel {
  static void Describe(Type<RemoteLevel>& type);
  std::string name;
  int Id = 0;
  std::string LevelName;  // name of the level's file, without the prefix "Level_"
};

struct RemoteLevelData {
  static void Describe(Type<RemoteLevelData>& type);
  std::vector<RemoteLevel> Levels;  // entry k - 1 replaces level k
};

struct RemoteAimingData {
  static void Describe(Type<RemoteAimingData>& type);
  float Min = 0;             // shortest pull, minimum force
  float Max = 0;             // longest pull, maximum force
  float Speed = 0;           // sensitivity: force gained per distance that the finger moves
  int PointsAmount = 0;      // number of aiming dots
  bool DisplayLast = false;  // keeps the last shot's dots on the screen
};

struct RemoteWeaponData {
  static void Describe(Type<RemoteWeaponData>& type);
  bool FreeProjectiles = false;
  int WeaponDBIndex = 0;  // selects a variant of the weapon table
};

namespace RemoteData {

inline int InterAdTime = 0;  // minimum number of seconds between two ads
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
// The keys of `ShopOverrides` are item names in lower case.
inline std::optional<std::map<std::string, ShopItemPriceAndConditionOverride>> ShopOverrides;
// Chests on the map, in the order in which the server lists them. If several are placed after the same level,
// the first one counts.
inline std::optional<nlohmann::ordered_map<std::string, RewardedChestConfig>> RewardedChestsConfig;
inline std::optional<nlohmann::ordered_map<std::string, IapChestConfig>> IapChestsConfig;
inline std::optional<quill::CrystalsShopConfig> CrystalsShopConfig;
inline std::optional<quill::AppOpenAdConfig> AppOpenAdConfig;
inline std::optional<quill::MrecAdConfig> MrecAdConfig;
inline std::optional<quill::BannerAdConfig> BannerAdConfig;

inline std::optional<RemoteLevelData> Levels;
inline std::optional<RemoteAimingData> Aiming;
inline std::optional<RemoteWeaponData> WeaponData;

inline Event<> OnFetchComplete;  // fetching has ended, successfully or not

}  // namespace RemoteData

// Converts ASCII letters only, independent of the locale.
std::string ToLowerCase(std::string text);

// Reads a record or a map of records. Missing fields keep their defaults, and unknown ones are ignored.
// Throws if a value has the wrong type.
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
