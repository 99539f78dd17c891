// A series of levels that are unlocked one after another: the islands, or the rooms of the tower. Stores the
// player's progress and the best result of every level.
#pragma once

#include <vector>

#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/save/storage.h"

namespace quill {

inline constexpr int levelsInSeason = 50;
inline constexpr int starsInLevel = 3;

struct LevelSeries {
  static const LevelSeries islands, tower;
  static const LevelSeries& Of(const PlayedLevel& played) { return played.IsTower() ? tower : islands; }

  int length;
  const char* star;  // sprite of a star, or of a key in the tower
  std::vector<LevelReward> RewardsManager::*rewards;
  Storage::Flag walksOnAfterWin;  // set after a win, so that the postman walks on when the map opens

  int HighestWon() const;  // the highest level won
  void SetHighestWon(int level) const;

  int Stars() const;           // total over all levels
  int Stars(int level) const;  // from the best result of this level
  // `score` ranges from 0 to 1 and is only stored if it beats the previous best.
  void Record(int level, float score) const;
  void ResetStars() const;  // for debugging

  // Whether the player has ever collected all three stars in a single attempt.
  bool HasAllStars(int level) const;
  void MarkAllStarsCollected(int level) const;

  int LastVisited() const;  // the level where the postman stands on the map
  void SetLastVisited(int level) const;

  const LevelReward& RewardOf(int level) const;

  const char *wonKey, *scoreKey, *allStarsKey, *lastVisitedKey;

 private:
  float Best(int level) const;
};

inline constexpr LevelSeries LevelSeries::islands{.length = 6 * levelsInSeason,
                                                  .star = "ui/icons/star",
                                                  .rewards = &RewardsManager::levelRewards,
                                                  .walksOnAfterWin = Storage::Flag("ContinueAfterLevel"),
                                                  .wonKey = "PassedLevels",
                                                  .scoreKey = "Level",
                                                  .allStarsKey = "Star",
                                                  .lastVisitedKey = "LastLevel"};
inline constexpr LevelSeries LevelSeries::tower{.length = 50,
                                                .star = "ui/icons/key",
                                                .rewards = &RewardsManager::towerLevelRewards,
                                                .walksOnAfterWin = Storage::Flag("ContinueAfterTowerLevel"),
                                                .wonKey = "PrincessLevels",
                                                .scoreKey = "TowerLevel",
                                                .allStarsKey = "Key",
                                                .lastVisitedKey = "LastTowerLevel"};

}  // namespace quill
