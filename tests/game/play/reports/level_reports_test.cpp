#include "game/play/reports/level_reports.h"

#include "engine/device/device.h"
#include "engine/device/game_services.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/start/consent.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/display/level_ui_test.h"

namespace quill {

class LevelReportsTest : public GameTest {
 protected:
  // Returns the names of the analytics events of a level that is won with one shot.
  std::string EventsOfWonLevel(const PlayedLevel& played) const {
    ResetGame();
    Status_Scene::GPGS.Set(false);  // no automatic sign-in
    LevelSeries::islands.SetHighestWon(won);
    AnalyticsEventsManager::Reset();
    Analytics::Reset();
    PlayedLevel::Begin(played);
    Add<PlayerProgress>().Init();
    Add<SoundManager>().Init();
    LevelProgression& level = Add<LevelProgression>();
    Add<LevelReports>();
    Play(0.5);
    LevelEvents::shotFired.Raise(nullptr, nullptr);
    level.Win();
    Add<AnalyticsEventsManager>().FetchCompleteHandle(true);
    std::string names;
    for (const Analytics::Record& each : Analytics::Records()) names += each.name + " ";
    return names;
  }

  int won = 0;  // number of levels won before
};

TEST_F(LevelReportsTest, OnlyTheFirstLevelReportsATutorial) {
  const std::string won = "analytics_level_complete level_up level_end ";
  EXPECT_EQ(
      EventsOfWonLevel(PlayedLevel::TutorialLevel()),
      "analytics_level_start level_start stage_start tutorial_shoots_1_time analytics_tutorial_complete "
      "tutorial_show_level_complete " +
          won);
  EXPECT_EQ(EventsOfWonLevel({.number = 5}),
            "analytics_level_start level_start stage_start " + won + "level_5_complete ");
  EXPECT_EQ(EventsOfWonLevel({.kind = PlayedLevel::Kind::Tower, .number = 1}), "stage_start " + won);
  EXPECT_EQ(EventsOfWonLevel({.kind = PlayedLevel::Kind::Trial, .number = 2}), "stage_start ");
}

TEST_F(LevelUiTest, WinIsReportedIfThePlayerLeavesBeforeTheResult) {
  Open(1);
  Add<LevelReports>();
  Run(0.1);
  level->levelEnded = true;
  FadeManager::OnFadeIn.Raise();
  Add<AnalyticsEventsManager>().FetchCompleteHandle(true);
  EXPECT_EQ(std::ranges::count(Analytics::Records(), "level_end", &Analytics::Record::name), 1);
}

TEST_F(LevelReportsTest, AchievementsAreReportedWithTheNextVictory) {
  Device::Open({{"account", {{"signIn", "works"}}}}, {});
  PlayCloudDataManager::Init();
  Play(0.1);
  won = 12;
  const std::string heard = EventsOfWonLevel({.number = 12});
  EXPECT_NE(heard.find("achievement_1_start achievement_1_success"), std::string::npos) << heard;
  for (const char* deed : {"tutorial", "merchant", "level_5", "level_10"})
    EXPECT_TRUE(Storage::GetBool(std::string("achievement_") + deed)) << deed;
  EXPECT_FALSE(Storage::HasKey("achievement_level_20"));
  PlayCloudDataManager::Reset();
  GameServices::Reset();
  Device::Open(Json::object(), {});
}

}  // namespace quill
