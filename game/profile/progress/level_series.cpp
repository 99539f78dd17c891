#include "game/profile/progress/level_series.h"

#include <algorithm>

#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

std::string KeyOf(const char* what, int level) { return what + std::to_string(level); }

int StarsOf(float score) { return score >= 0.99f ? 3 : score >= 0.66f ? 2 : score >= 0.33f ? 1 : 0; }

}  // namespace

// Clamped because an imported save may contain any number.
int LevelSeries::HighestWon() const { return std::clamp(Storage::GetInt(wonKey), 0, length); }
void LevelSeries::SetHighestWon(int level) const { Storage::SetInt(wonKey, level); }

float LevelSeries::Best(int level) const {
  return level <= HighestWon() ? Storage::GetFloat(KeyOf(scoreKey, level)) : 0;
}

int LevelSeries::Stars(int level) const { return StarsOf(Best(level)); }

int LevelSeries::Stars() const {
  int stars = 0;
  for (int level = HighestWon(); level > 0; --level) stars += Stars(level);
  return stars;
}

void LevelSeries::Record(int level, float score) const {
  if (score <= Best(level)) return;
  Storage::SetFloat(KeyOf(scoreKey, level), score);
  if (level > HighestWon()) SetHighestWon(level);
}

void LevelSeries::ResetStars() const {
  for (int level = 1; level <= length; ++level) {
    Storage::DeleteKey(KeyOf(scoreKey, level));
    Storage::DeleteKey(KeyOf(allStarsKey, level));
  }
}

bool LevelSeries::HasAllStars(int level) const { return Storage::GetBool(KeyOf(allStarsKey, level)); }
void LevelSeries::MarkAllStarsCollected(int level) const {
  Storage::SetBool(KeyOf(allStarsKey, level), true);
}

int LevelSeries::LastVisited() const { return Storage::GetInt(lastVisitedKey); }
void LevelSeries::SetLastVisited(int level) const { Storage::SetInt(lastVisitedKey, level); }

const LevelReward& LevelSeries::RewardOf(int level) const {
  static const LevelReward none;
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return none;
  const std::vector<LevelReward>& table = progress->rewardsManager.*rewards;
  return level >= 0 && level < std::ssize(table) ? table[level] : none;
}

}  // namespace quill
