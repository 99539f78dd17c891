// Achievements in the player's account, each reported once. Before the game is published, the ids must be
// replaced with those from the store.
#pragma once

#include <functional>
#include <string>

namespace quill::PlayCloudDataManager {

struct ReportSteps {
  std::function<void()> started, succeeded, failed;
};
// Signs the player in first, if that is necessary and allowed. Can be called again after a failure.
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
