#include <fstream>

#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/device/network_time.h"
#include "engine/device/notifications.h"
#include "engine/device/preferences.h"
#include "game/base/tags.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/services/phone/game_notification_manager.h"
#include "game/services/phone/server_time_manager.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

using namespace std::chrono_literals;

class PhoneTest : public GameTest {
 protected:
  PhoneTest() {
    Storage::Reset();
    Storage::Init();
    Time::SetLocalTicks(thursday.ticks);
  }
  ~PhoneTest() override {
    ServerTimeManager::Reset();
    AssetPacks::Reset();
    Notifications::Reset();
    RemoteData::NotificationSettings.reset();
    Device::Open(Json::object(), {});
  }

  const Date thursday = Date::Of(2026, 7, 23) + 15h;
  const TestFolder folder;
};

// --- Time

TEST_F(PhoneTest, OnlyRepliesOfSynchronizedTimeServersCount) {
  const auto reply = [](char mode, char stratum, const char* stamp) {
    return std::string{mode, stratum} + std::string(38, '\0') + std::string(stamp, 8);
  };
  constexpr const char* newYear2024 = "\xE9\x3C\x7F\x00\x80\x00\x00\x00";  // half a second later
  constexpr const char* newYear2040 = "\x07\x54\xFD\x00\x00\x00\x00\x00";  // the count restarted in 2036
  constexpr const char* never = "\0\0\0\0\0\0\0\0";
  EXPECT_EQ(NetworkTime::ReadReply(reply(0x1C, 2, newYear2024)),
            Date::Of(2024, 1, 1).ticks + Time::ticksPerSecond / 2);
  EXPECT_EQ(NetworkTime::ReadReply(reply(0x1C, 2, newYear2040)), Date::Of(2040, 1, 1).ticks);
  EXPECT_FALSE(NetworkTime::ReadReply(reply(0x1C, 2, newYear2024).substr(0, 47)));
  EXPECT_FALSE(NetworkTime::ReadReply(reply(0x1B, 2, newYear2024)));  // a request, not a reply
  EXPECT_FALSE(NetworkTime::ReadReply(reply(0x1C, 0, newYear2024)));  // the server itself isn't synchronized
  EXPECT_FALSE(NetworkTime::ReadReply(reply(0x1C, 2, never)));
}

TEST_F(PhoneTest, NetworkTimeReplacesTheClockOfThePhone) {
  // The phone's clock is a day ahead.
  Device::Open({{"time", {{"ask", "fails"}, {"ahead", -86400}}}}, {});
  auto& manager = SceneObject::Create("Time").Add<ServerTimeManager>();
  manager.Servers.resize(1);
  manager.UseServerTime = true;
  int questions = 0;
  const auto count = [&](bool) { ++questions; };
  ServerTimeManager::OnServerTimeSync.Add(&manager, count);
  Play(7);
  EXPECT_EQ(questions, 2);
  EXPECT_FALSE(ServerTimeManager::IsTimeSynced());
  EXPECT_EQ(Date::Now().ToShortText(), "7/23/2026");
  Device::ReplaceSettings("time", {{"ahead", -86400}});
  Play(5);
  EXPECT_TRUE(ServerTimeManager::IsTimeSynced());
  EXPECT_EQ(Date::Now().ToShortText(), "7/22/2026");
}

TEST_F(PhoneTest, ChangingTheClockOfflineGainsNothingUntilAReboot) {
  const auto start = [](const char* boot, int uptime) {
    Device::Open({{"time", {{"ask", "fails"}}}, {"uptime", {{"boot", boot}, {"seconds", uptime}}}}, {});
    World::Reset();
    Add<ServerTimeManager>().UseServerTime = true;
    Play(0.1);
  };
  start("a", 1000);
  Time::Synchronize(std::nullopt);
  Time::SetLocalTicks((thursday + 240h).ticks);  // the player sets the clock ahead
  start("a", 1000 + 3600);
  EXPECT_NEAR((Date::Now() - thursday) / 1s, 3600, 1);
  Time::Synchronize(std::nullopt);
  start("b", 20);  // after a reboot, there is only the phone's clock to rely on
  EXPECT_NEAR((Date::Now() - thursday) / 1h, 240, 1);
}

TEST_F(PhoneTest, TimeGoesOnWhileThePhoneSleeps) {
  const auto uptime = [](int hours) { return Json{{"boot", "a"}, {"seconds", hours * 3600}}; };
  Device::Open({{"uptime", uptime(1)}}, {});
  auto& manager = Add<ServerTimeManager>();
  manager.Servers.resize(1);
  manager.UseServerTime = true;
  Play(1);
  EXPECT_TRUE(ServerTimeManager::IsTimeSynced());
  Device::ReplaceSettings("uptime", uptime(9));
  Play(0.1);
  EXPECT_NEAR((Date::Now() - thursday) / 1h, 8, 1);
}

// --- Reminders

TEST_F(PhoneTest, RemindersAreMovedOutOfTheNight) {
  struct Case {
    std::chrono::minutes planned, shown;
  };
  const Case cases[] = {{21h + 30min, 32h}, {3h + 10min, 8h},   {19h + 59min, 19h + 59min},
                        {20h, 32h},         {23h + 59min, 32h}, {8h, 8h}};
  for (const auto& [planned, shown] : cases)
    EXPECT_EQ(GameNotificationManager::PostponeAtNight(thursday.Midnight() + planned),
              thursday.Midnight() + shown);
}

TEST_F(PhoneTest, RemindersAreScheduledWhenTheGameLosesFocus) {
  RemoteData::NotificationSettings = {.DailyRewardNotificationEnabled = true,
                                      .DailyWorkDayTime = 1800,
                                      .DailyWeekEndTime = 1100,
                                      .ReturnRewardNotificationEnabled = true,
                                      .ReturnRewardAfterDays = 3,
                                      .ReturnWorkDayTime = 1900,
                                      .ReturnWeekEndTime = 2300};
  auto& manager = Add<GameNotificationManager>();
  Play(0.1);
  const auto planned = [&] {
    manager.OnFocus(false);
    std::string times;
    for (const auto& each : Notifications::Planned())
      times += fmt::format("{} {}h ", each.intentData, (Date{each.fireTime} - thursday.Midnight()) / 1h);
    manager.OnFocus(true);
    EXPECT_TRUE(Notifications::Planned().empty());
    return times;
  };
  EXPECT_EQ(planned(), "");  // not allowed yet
  Storage::SetBool("EnablNotfc", true);
  EXPECT_EQ(planned(), "ReturnReward 104h ");  // moved from late Sunday to Monday morning
  Storage::SetString("DailyRewardsTime", "7/22/2026");
  EXPECT_EQ(planned(), "DailyReward 18h ReturnReward 104h ");
  Storage::SetString("DailyRewardsTime", "7/23/2026");
  Storage::SetBool("rcvdReturnRwrd", true);
  EXPECT_EQ(planned(), "DailyReward 42h ");
  GameNotificationManager::TestNotification(NotificationType::ReturnReward, 3600);
  const std::string now = fmt::format("ReturnReward {}h ", (Date::Now() + 1h - thursday.Midnight()) / 1h);
  EXPECT_EQ(planned(), "DailyReward 42h " + now);
}

TEST_F(PhoneTest, GameLearnsOfATappedReminderOnlyOnce) {
  const auto tap = [](const char* reminder) {
    Device::ReplaceSettings("notifications", {{"tapped", reminder}});
  };
  tap("DailyReward");  // tapping the reminder opens the game
  auto& manager = SceneObject::Create("Reminders").Add<GameNotificationManager>();
  int calls = 0;
  GameNotificationManager::tapped.Add(&manager, [&](NotificationType) { ++calls; });
  Play(0.1);
  const auto leaveAndComeBack = [&] {
    manager.OnFocus(false);
    manager.OnFocus(true);
  };
  leaveAndComeBack();
  EXPECT_EQ(calls, 0) << "the reminder that opened the game must not be reported as a new one";
  tap("ReturnReward");
  leaveAndComeBack();
  leaveAndComeBack();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(GameNotificationManager::TakeTappedNotification(), NotificationType::ReturnReward);
  EXPECT_FALSE(GameNotificationManager::TakeTappedNotification());
}

// --- Seasons

class SeasonPacksTest : public PhoneTest {
 protected:
  std::string Fetch(Json pack, double seconds) {
    const Json packs{{"Season_4_Pack", pack}};
    Device::Open({{"packs", packs}}, folder / "data");
    std::string story;
    SceneObject& listener = SceneObject::Create("Listener");
    auto& ear = listener.Add<Ear>();
    AssetPacksManager::failed.Add(&ear,
                                  [&](AssetPacksManager::Problem problem, const std::function<void()>&) {
                                    story += "problem " + std::to_string(static_cast<int>(problem));
                                  });
    AssetPacksManager::GetOnDemandAsset("Season_4_Pack", [&] { story += "there"; });
    Play(seconds);
    listener.DestroyNow();
    return story;
  }
  class Ear : public Component {};
};

TEST_F(SeasonPacksTest, PackIsInstalledCompletelyOrNotAtAll) {
  EXPECT_EQ(Fetch({{"download", "no space"}}, 1), "problem 2");
  EXPECT_EQ(Fetch({{"download", "no network"}}, 1), "problem 1");
  EXPECT_EQ(Fetch({{"download", "stalls"}, {"seconds", 4}}, 24), "problem 0");
  EXPECT_FALSE(AssetPacksManager::AssetPackExists("Season_4_Pack"));
  // The player allows mobile data.
  EXPECT_EQ(Fetch({{"download", "waits for wifi"}, {"seconds", 1}}, 3), "there");
  EXPECT_EQ(Fetch(Json::object(), 0), "there");
  AssetPacksManager::RemoveAssetPacks();
  EXPECT_FALSE(AssetPacksManager::AssetPackExists("Season_4_Pack"));

  bool isThere = false;
  AssetPacksManager::GetOnDemandAsset("Season_2_Pack", [&] { isThere = true; });
  EXPECT_TRUE(isThere) << "the pack is part of the installed game";
}

TEST_F(SeasonPacksTest, AssetsOfAPackAreAvailableImmediately) {
  std::filesystem::create_directories(folder / "pack/assets/templates");
  std::ofstream(folder / "pack/assets/templates/GraveLantern.json") << R"({ "tag": "Barrel" })";
  EXPECT_FALSE(Assets::Has("GraveLantern"));
  EXPECT_EQ(Fetch({{"from", (folder / "pack").string()}}, 1), "there");
  ASSERT_TRUE(Assets::Has("GraveLantern"));
  EXPECT_EQ(Assets::Instantiate("GraveLantern"_template)->tag, Tags::Barrel);
}

}  // namespace
}  // namespace quill
