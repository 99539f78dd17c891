// What the player's account remembers of his deeds, each once. The ids are settings of whoever publishes the
// game.
#pragma once

#include <functional>
#include <string>

namespace quill::PlayCloudDataManager {

struct ReportSteps {
  std::function<void()> started, succeeded, failed;
};
// Signs the player in where he isn't, if he allows that. What fails may be reported again.
void CompleteAchievement(const std::string& id, const ReportSteps& steps = {});

void CompleteTutorial_Achievement();
inline void MerchantReleased_Achievement() { CompleteAchievement("achievement_merchant"); }
inline void Lvl5Completed_Achievement() { CompleteAchievement("achievement_level_5"); }
inline void Lvl10Completed_Achievement() { CompleteAchievement("achievement_level_10"); }
inline void Lvl20Completed_Achievement() { CompleteAchievement("achievement_level_20"); }
inline void Lvl30Completed_Achievement() { CompleteAchievement("achievement_level_30"); }
inline void Lvl40Completed_Achievement() { CompleteAchievement("achievement_level_40"); }
inline void Lvl50Completed_Achievement() { CompleteAchievement("achievement_level_50"); }

}  // namespace quill::PlayCloudDataManager
