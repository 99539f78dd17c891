#include "game/play/reports/level_reports.h"

#include <algorithm>
#include <array>

#include "engine/time/clock.h"
#include "game/play/display/pause_menu_controller.h"
#include "game/play/display/pull_lesson.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/played_level.h"
#include "game/services/phone/achievements.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/reports/analytics_events_manager.h"

namespace quill {

COMPONENT(LevelReports);

using Events = AnalyticsEventsManager;
namespace Account = PlayCloudDataManager;

namespace {

struct Milestone {
  int level;
  const Events::OneTimeEvent& event;
};
constexpr std::array islandMilestones{
    Milestone{5, Events::Level5Completed},     Milestone{10, Events::Level10Completed},
    Milestone{20, Events::Level20Completed},   Milestone{30, Events::Level30Completed},
    Milestone{40, Events::Level40Completed},   Milestone{50, Events::Level50Completed},
    Milestone{100, Events::Level100Completed}, Milestone{150, Events::Level150Completed},
    Milestone{200, Events::Level200Completed}, Milestone{250, Events::level_250_complete},
    Milestone{300, Events::level_300_complete}};
constexpr std::array towerMilestones{
    Milestone{5, Events::TowerLevel5Completed},   Milestone{10, Events::TowerLevel10Completed},
    Milestone{20, Events::TowerLevel20Completed}, Milestone{30, Events::TowerLevel30Completed},
    Milestone{40, Events::TowerLevel40Completed}, Milestone{50, Events::TowerLevel50Completed}};

struct LevelAchievement {
  int level;
  void (*report)();
};
constexpr std::array achievements{LevelAchievement{1, Account::CompleteTutorial_Achievement},
                                  LevelAchievement{OpensAfter::shop, Account::MerchantReleased_Achievement},
                                  LevelAchievement{5, Account::Lvl5Completed_Achievement},
                                  LevelAchievement{10, Account::Lvl10Completed_Achievement},
                                  LevelAchievement{20, Account::Lvl20Completed_Achievement},
                                  LevelAchievement{30, Account::Lvl30Completed_Achievement},
                                  LevelAchievement{40, Account::Lvl40Completed_Achievement},
                                  LevelAchievement{50, Account::Lvl50Completed_Achievement}};

// Also reports earlier achievements, for players who signed in after earning them.
void ReportAchievements(int level) {
  for (const LevelAchievement& each : achievements)
    if (each.level == level ||
        (Account::IsAuthenticated() && each.level <= LevelSeries::islands.HighestWon()))
      each.report();
}

}  // namespace

void LevelReports::OnStart() { LevelProgression::OnceInitialized(*this, &LevelReports::StartReporting); }

void LevelReports::StartReporting() {
  const PlayedLevel& played = PlayedLevel::Current();
  if (played.IsIsland()) Events::LevelStart(played.number);
  ReportStageStart();
  if (PullLesson::IsTeaching()) Invoke(&LevelReports::ReportFrameRate, 1);

  LevelEvents::inPosition.Add(this, [] {
    if (PullLesson::IsTeaching()) Events::TutorialStarted();
  });
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile*) { ReportShot(); });
  LevelEvents::wayOpened.Add(this, [this](bool) { ReportStageEnd(); });
  LevelEvents::stagePassed.Add(this, [this] {
    if (!LevelProgression::Instance()->gameEnded) ReportStageStart();
  });
  LevelEvents::playerDied.Add(this, [] { Events::TutorialPlayerDied(); });
  LevelEvents::reviveOffered.Add(this, [] { Events::RevivePanelShown(); });
  LevelEvents::levelWon.Add(this, [this](const LevelResult&) { ReportWin(true); });
  LevelEvents::wonByLeaving.Add(this, [this] { ReportWin(false); });
  if (PauseMenuController* menu = PauseMenuController::Instance())
    menu->pause.Add(this, [] { Events::PausePressed(); });
}

void LevelReports::ReportStageStart() const {
  Events::StageStart(PlayedLevel::Current().number, LevelProgression::Instance()->stageIndex + 1);
}

void LevelReports::ReportStageEnd() const {
  Events::StageEnd(PlayedLevel::Current().number, LevelProgression::Instance()->currentStage);
}

void LevelReports::ReportShot() {
  constexpr std::array lessons{Events::TutorialShootFirstTime, Events::TutorialShootSecondTime,
                               Events::TutorialShootThirdTime};
  if (shots < static_cast<int>(lessons.size())) lessons[shots++]();
}

void LevelReports::ReportWin(bool showsResult) const {
  const PlayedLevel& played = PlayedLevel::Current();
  SendWinEvents(played, showsResult);
  if (played.IsIsland()) ReportAchievements(played.number);
}

void LevelReports::SendWinEvents(const PlayedLevel& won, bool showsResult) {
  if (won.IsTrial()) return;
  if (won.IsTutorialLevel()) Events::TutorialCompleted();
  if (showsResult) Events::TutorialVictoryPanel();
  Events::LevelCompleted(won.number);
  const auto report = [&](const auto& milestones) {
    for (const Milestone& each : milestones)
      if (each.level == won.number) each.event();
  };
  won.IsTower() ? report(towerMilestones) : report(islandMilestones);
  if (won.number == 10 && LevelSeries::islands.HighestWon() == 10) Events::SendAdsStatisticsEvent();
}

// --- Frame rate, reported once during the first level

void LevelReports::OnFrame() { frameTime += (Time::RealDelta() - frameTime) * 0.1; }

void LevelReports::ReportFrameRate() {
  constexpr std::array events{Events::TutorialFPS0,  Events::TutorialFPS10, Events::TutorialFPS20,
                              Events::TutorialFPS30, Events::TutorialFPS40, Events::TutorialFPS50,
                              Events::TutorialFPS60};
  events[frameTime > 0 ? std::min<std::size_t>(static_cast<std::size_t>(0.1 / frameTime), 6) : 6]();
}

}  // namespace quill
