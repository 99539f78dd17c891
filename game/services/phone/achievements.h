// What the player's account remembers of his deeds, each once. The ids are settings of whoever publishes the
// game.
#pragma once

#include <functional>
#include <string>

namespace quill::PlayCloudDataManager {

struct ReportSteps {
  std::function<void()> started, succeeded, failed;
};
// Signs the player in where he isn't. What fails may be reported again.
void CompleteAchievement(const std::string& id, const ReportSteps& steps = {});

void CompleteTutorial_Achievement();

struct Achievement {
  const char* id;
  void operator()() const { CompleteAchievement(id); }
};
inline constexpr Achievement MerchantReleased_Achievement{"achievement_merchant"},
    Lvl5Completed_Achievement{"achievement_level_5"}, Lvl10Completed_Achievement{"achievement_level_10"},
    Lvl20Completed_Achievement{"achievement_level_20"}, Lvl30Completed_Achievement{"achievement_level_30"},
    Lvl40Completed_Achievement{"achievement_level_40"}, Lvl50Completed_Achievement{"achievement_level_50"};

}  // namespace quill::PlayCloudDataManager
