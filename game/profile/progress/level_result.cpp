#include "game/profile/progress/level_result.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/data/random.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

namespace {

constexpr Storage::Text keptVictory{"KeptVictory"};  // kind, number and stars of the level, such as "0 12 3"

// Converts stars to the score that is saved, from 0 to 1. Adds a random part that is too small to change the
// number of stars.
float ScoreToSaveFor(int stars) {
  return stars == starsInLevel ? 1 : static_cast<float>(Random::Range(0.05, 0.32) + 0.33 * stars);
}

void Record(const PlayedLevel& won, int stars) {
  const LevelSeries& series = LevelSeries::Of(won);
  const bool isFurthest = won.number > series.HighestWon();
  series.Record(won.number, ScoreToSaveFor(stars));
  if (stars == starsInLevel) series.MarkAllStarsCollected(won.number);
  series.walksOnAfterWin = true;
  const bool opensIsland = won.IsIsland() && won.number % levelsInSeason == 0 && won.number < series.length;
  if (isFurthest && opensIsland) PlayerProgress::HintOpenWorldMap = true;
}

}  // namespace

LevelResult ApplyWin(const PlayedLevel& won, int stars) {
  if (won.IsTrial()) return {.stars = stars};
  const LevelSeries& series = LevelSeries::Of(won);
  const LevelReward& reward = series.RewardOf(won.number);
  LevelResult result{.stars = stars, .starsBefore = series.Stars(won.number), .gold = reward.GoldReward};
  if (stars >= 2 && result.starsBefore <= 1)
    result.gold += reward.Star_1_reward + reward.Star_2_reward;
  else if (stars >= 1 && result.starsBefore == 0)
    result.gold += reward.Star_1_reward;
  if (stars == starsInLevel && result.starsBefore < starsInLevel) {
    const Pet* pet = PlayerProgress::Instance()->GetPet();
    result.gemsFromPet = pet && !won.IsTower() ? pet->extraGems : 0;
    result.gems = reward.Star_3_reward + reward.GemsReward + result.gemsFromPet;
  }
  Record(won, stars);
  PlayerProgress::Instance()->Give({.gold = result.gold, .gems = result.gems});
  return result;
}

void SavePendingWin(const PlayedLevel& won, int stars) {
  if (won.IsTrial()) return;
  keptVictory = fmt::format("{} {} {}", static_cast<int>(won.kind), won.number, stars);
  Storage::ForceSave();
}

void DropPendingWin() { keptVictory.Delete(); }

std::optional<PlayedLevel> ApplyPendingWin() {
  int isTower = 0, number = 0, stars = 0;
  const bool isKept = std::sscanf(keptVictory.Get().c_str(), "%d %d %d", &isTower, &number, &stars) == 3;
  DropPendingWin();
  const PlayedLevel won{.kind = isTower ? PlayedLevel::Kind::Tower : PlayedLevel::Kind::Island,
                        .number = number};
  if (!isKept || number < 1 || number > LevelSeries::Of(won).length) return {};
  ApplyWin(won, std::clamp(stars, 0, starsInLevel));
  return won;
}

LevelResult PayConsolation(const PlayedLevel& lost, float share) {
  if (lost.IsTrial()) return {};
  const LoseReward& reward = PlayerProgress::Instance()->rewardsManager.loseLevelReward;
  const LevelSeries& series = LevelSeries::Of(lost);
  const float ofLevel =
      reward.LoseCoef * (share * static_cast<float>(series.RewardOf(lost.number).GoldReward));
  const LevelResult result{.starsBefore = series.Stars(lost.number),
                           .gold = reward.Const + static_cast<int>(std::floor(ofLevel))};
  PlayerProgress::Instance()->Give({.gold = result.gold});
  return result;
}

}  // namespace quill
