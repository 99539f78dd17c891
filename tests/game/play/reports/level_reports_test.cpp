#include "game/play/reports/level_reports.h"

#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class LevelReportsTest : public GameTest {
 protected:
  // What the makers hear of a level that one shot wins.
  static std::string HeardOf(const Played& played) {
    Forget();
    AnalyticsEventsManager::Reset();
    Analytics::Reset();
    Played::Begin(played);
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
};

TEST_F(LevelReportsTest, OnlyTheFirstLevelIsALesson) {
  const std::string won = "analytics_level_complete level_up level_end ";
  EXPECT_EQ(
      HeardOf(Played::FirstLesson()),
      "analytics_level_start level_start stage_start tutorial_shoots_1_time analytics_tutorial_complete "
      "tutorial_show_level_complete " +
          won);
  EXPECT_EQ(HeardOf({.number = 5}),
            "analytics_level_start level_start stage_start " + won + "level_5_complete ");
  EXPECT_EQ(HeardOf({.kind = Played::Kind::Tower, .number = 1}), "stage_start " + won);
  EXPECT_EQ(HeardOf({.kind = Played::Kind::Trial, .number = 2}), "stage_start ");
}

}  // namespace quill
