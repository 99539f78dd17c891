#include <fstream>

#include "engine/assets/folders.h"
#include "engine/device/analytics.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/remote_config.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/consent.h"
#include "game/services/start/remote_config_manager.h"
#include "game/services/start/service_components_wrapper.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class ServicesTest : public GameTest {
 protected:
  ServicesTest() {
    SetAssetsFolder(folder);
    EndRun();
    Storage::Init();
  }
  ~ServicesTest() override {
    EndRun();
    Device::Open(Json::object(), {});
    SetAssetsFolder(before);
  }

  // Ends the current run of the game. Saves and preferences stay.
  static void EndRun() {
    World::Reset();
    RemoteConfig::Reset();
    RemoteConfigManager::Reset();
    AnalyticsEventsManager::Reset();
    Analytics::Reset();
    RemoteData::Levels.reset();
  }

  void Send(const Json& values, const Json& service = Json::object()) {
    std::ofstream(folder / "values.json") << values;
    Json script = service;
    script["file"] = "values.json";
    Device::Open({{"remote", script}}, {});
  }

  static void StartServices() {
    SceneObject& object = SceneObject::Create("Services");
    SceneObject::Create("Events", &object).Add<AnalyticsEventsManager>();
    SceneObject::Create("Values", &object).Add<RemoteConfigManager>();
    object.Add<ServiceComponentsWrapper>().Init();
  }

  static std::string Events() {
    std::string names;
    for (const Analytics::Record& each : Analytics::Records()) names += each.name + " ";
    return names;
  }

  const TestFolder folder;
  std::filesystem::path before = AssetsFolder();
};

TEST_F(ServicesTest, DefaultsApplyWithoutRemoteValues) {
  Send({}, {{"fetch", "fails"}});
  StartServices();
  EXPECT_TRUE(RemoteData::IntroData->PlayIntro);
  EXPECT_TRUE(RemoteData::SubscriptionSettings->SubscriptionsEnabled);
  EXPECT_EQ(RemoteData::PrincessSettings->Season, 5);
  EXPECT_EQ(Storage::GetInt("WeaponDBIndex"), 3);
  EXPECT_TRUE(Storage::GetBool("FreeProjectiles"));
  EXPECT_EQ(RemoteData::InterAdTime, 72);
  EXPECT_FALSE(RemoteData::ShowNoAdsIap);
  EXPECT_FALSE(RemoteData::MrecAdConfig);
  EXPECT_EQ(Storage::GetString("defaultIntroData"), R"({"PlayIntro":true,"ShowSubscriptionWindow":false})");
}

TEST_F(ServicesTest, RemoteValuesExceptLevelsStayTheSameOnceTheTutorialHasBegun) {
  const Json values = {{"Ad_impressions_time", 500},
                       {"ShowNoAdsIap", "Yes"},
                       {"Princess_Settings", {{"Season", 3}}},
                       {"weaponData", {{"WeaponDBIndex", 2}}},
                       {"Mrec_banner_options", {{"IsEnabled", true}, {"ShowOnLevelsOnly", {5, 10}}}},
                       {"ShopPricesAndConditions", {{"Big Gun", {{"PurchasePrice", 9}}}}},
                       {"levelData", {{"Levels", {{{"Id", 7}, {"LevelName", "a & b"}}}}}}};
  Send(values);
  StartServices();
  const auto check = [] {
    EXPECT_EQ(RemoteData::InterAdTime, 130);
    EXPECT_EQ(Storage::GetInt("WeaponDBIndex"), 2);
    EXPECT_FALSE(Storage::GetBool("FreeProjectiles"));
    EXPECT_TRUE(RemoteData::ShowNoAdsIap);
    EXPECT_EQ(RemoteData::PrincessSettings->Season, 5);
    EXPECT_EQ(RemoteData::MrecAdConfig->ShowOnLevelsOnly, (std::vector{5, 10}));
    EXPECT_EQ(RemoteData::ShopOverrides->at("big gun").PurchasePrice, 9);
    EXPECT_FALSE(RemoteData::ShopOverrides->at("big gun").ToUnlock);
  };
  check();
  EXPECT_EQ(RemoteData::Levels->Levels.at(0).LevelName, "a & b");

  AnalyticsEventsManager::TutorialStarted();
  EndRun();
  Send({{"Ad_impressions_time", 40}, {"levelData", {{"Levels", Json::array()}}}});
  StartServices();
  check();
  EXPECT_TRUE(RemoteData::Levels->Levels.empty()) << "remote levels must be updated by every fetch";
}

TEST_F(ServicesTest, SavedValuesApplyBeforeTheServiceAnswers) {
  Send({{"CrystalsShopConfig", {{"DefaultPurchases", {{"1", {{"CrystalsCount", 999}}}}}}}});
  StartServices();
  AnalyticsEventsManager::TutorialStarted();
  EndRun();
  RemoteData::CrystalsShopConfig.reset();
  Send({}, {{"fetch", "never"}});
  StartServices();
  Play(0.1);
  ASSERT_TRUE(RemoteData::CrystalsShopConfig) << "purchases that were paid late need the number of gems";
  EXPECT_EQ(RemoteData::CrystalsShopConfig->DefaultPurchases.at("1").CrystalsCount, 999);
  RemoteData::CrystalsShopConfig.reset();
}

TEST_F(ServicesTest, InvalidRemoteValueLeavesOthersIntact) {
  for (const Json& broken :
       {Json("{\"PlayIntro\":"), Json("no record"), Json({{"PlayIntro", "perhaps"}}), Json(12)}) {
    ResetGame();
    EndRun();
    Storage::Init();
    Send({{"introData", broken},
          {"BannerAdConfig", broken},
          {"Ad_impressions_time", "soon"},
          {"Mrec_banner_options", {{"IsEnabled", true}}}});
    RemoteData::BannerAdConfig.reset();
    StartServices();
    EXPECT_TRUE(RemoteData::IntroData->PlayIntro) << broken;
    EXPECT_EQ(RemoteData::InterAdTime, 72);
    EXPECT_TRUE(RemoteData::MrecAdConfig->IsEnabled);
    EXPECT_EQ(Storage::GetString("defaultIntroData")[0], '{') << "an unreadable value must not be stored";
  }
}

TEST_F(ServicesTest, LateAnswerOfTheRemoteConfigurationStillArrives) {
  Send({{"Ad_impressions_time", 100}}, {{"after", 10}, {"thread", true}});
  int outcomes = 0;
  RemoteData::OnFetchComplete.Add([&] { ++outcomes; });
  StartServices();
  Play(16);
  EXPECT_EQ(outcomes, 1) << "the time-out must be reported";
  EXPECT_FALSE(ServiceComponentsWrapper::IsServiceAvailable());
  Play(20);
  EXPECT_EQ(outcomes, 2);
  EXPECT_TRUE(ServiceComponentsWrapper::IsServiceAvailable());
  EXPECT_EQ(RemoteData::InterAdTime, 72) << "a late answer must not change values that are already in use";
  RemoteData::OnFetchComplete.Clear();
}

TEST_F(ServicesTest, EventsWaitForTheServiceAndSomeAreSentOnlyOnce) {
  AnalyticsEventsManager::PausePressed();
  AnalyticsEventsManager::IntroStarted();
  AnalyticsEventsManager::IntroStarted();
  EXPECT_EQ(Events(), "");
  Send({});
  StartServices();
  AnalyticsEventsManager::LevelStart(3);
  AnalyticsEventsManager::IntroStarted();
  EXPECT_EQ(Events(), "pause_tap intro_start analytics_level_start level_start ");

  EndRun();
  Storage::SetInt("RewardedAdsWatched", 7);
  Storage::SetInt("InterAdsWatched", 12);
  StartServices();
  AnalyticsEventsManager::SendAdsStatisticsEvent();
  AnalyticsEventsManager::SendAdsStatisticsEvent();
  EXPECT_EQ(Events(), "first_open_params player_lvl_10_reward_more_5 player_lvl_10_inter_more_10 ");

  Status_Scene::Analytics.Set(false);
  for (const char* fetch : {"works", "fails"}) {
    EndRun();
    Send({}, {{"fetch", fetch}});
    StartServices();
    AnalyticsEventsManager::PausePressed();
    Analytics::Send("ad_impression");  // ads don't wait for the service
    EXPECT_EQ(Events(), "") << "fetching " << fetch;
  }
}

TEST_F(ServicesTest, ConsentStepEndsEvenAfterErrors) {
  struct Case {
    Json service;
    bool isSettledAtOnce, isSettledLater, hasFailed;
  };
  for (const Case& each :
       std::vector<Case>{{Json::object(), true, true, false},
                         {{{"status", "Required"}, {"after", 1}}, false, true, false},
                         {{{"update", "fails"}}, true, true, true},
                         {{{"status", "Required"}, {"load", "fails"}}, true, true, true}}) {
    World::Reset();
    Consent::Reset();
    Preferences::Reset();
    Device::Open({{"consent", each.service}}, {});
    Add<GDPRGoogleNative>();
    EXPECT_EQ(GDPRGoogleNative::IsConsentSettled(), each.isSettledAtOnce) << each.service;
    Play(4);
    EXPECT_EQ(GDPRGoogleNative::IsConsentSettled(), each.isSettledLater) << each.service;
    EXPECT_EQ(GDPRGoogleNative::Instance()->ConsentFormError(), each.hasFailed) << each.service;
  }
}

}  // namespace
}  // namespace quill
