#include "game/play/results/victory_report.h"

#include <array>

#include "game/profile/progress/ladder.h"
#include "game/services/reports/analytics_events_manager.h"

namespace quill {

using Events = AnalyticsEventsManager;

namespace {

struct Milestone {
  int level;
  const Events::OneTimeEvent& event;
};
constexpr std::array seasonMilestones{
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

}  // namespace

void ReportVictory() {
  const Played& played = Played::Now();
  const int level = played.number;
  const auto report = [level](const auto& table) {
    for (const Milestone& each : table)
      if (each.level == level) each.event();
  };
  if (played.IsFirstLesson()) {
    Events::TutorialCompleted();
    Events::TutorialVictoryPanel();
  }
  Events::LevelCompleted(level);
  played.IsTower() ? report(towerMilestones) : report(seasonMilestones);
  if (level == 10 && Ladder::islands.Won() == 10) Events::SendAdsStatisticsEvent();
}

}  // namespace quill
