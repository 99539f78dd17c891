// A way up, level by level: over the islands, or through the rooms of the tower. The save knows how far the
// player has got on each, and his best result in every level.
#pragma once

#include <vector>

#include "game/profile/catalogue/rewards_manager.h"
#include "game/profile/progress/played.h"
#include "game/profile/save/storage.h"

namespace quill {

inline constexpr int levelsInSeason = 50;
inline constexpr int starsInLevel = 3;

struct Ladder {
  static const Ladder islands, tower;
  static const Ladder& Of(const Played& played) { return played.IsTower() ? tower : islands; }

  int length;
  const char* star;  // its picture; in the tower stars are keys
  std::vector<LevelReward> RewardsManager::*rewards;
  Storage::Flag goesOn;  // back on the map, from the level that he has just won

  int Won() const;  // the highest level
  void SetWon(int level) const;

  int Stars() const;           // of all levels
  int Stars(int level) const;  // of the best result there
  // A success is 0 to 1. Only one that is better than all before counts.
  void Record(int level, float success) const;
  void ForgetStars() const;  // for developers

  // Whoever has taken all three in one go has them for good.
  bool HasAllStars(int level) const;
  void SetHasAllStars(int level) const;

  int Place() const;  // the level at which he stands on the map
  void SetPlace(int level) const;

  const LevelReward& RewardOf(int level) const;

  const char *wonKey, *successKey, *allStarsKey, *placeKey;

 private:
  float Best(int level) const;
};

inline constexpr Ladder Ladder::islands{.length = 6 * levelsInSeason,
                                        .star = "ui/icons/star",
                                        .rewards = &RewardsManager::levelRewards,
                                        .goesOn = Storage::Flag("ContinueAfterLevel"),
                                        .wonKey = "PassedLevels",
                                        .successKey = "Level",
                                        .allStarsKey = "Star",
                                        .placeKey = "LastLevel"};
inline constexpr Ladder Ladder::tower{.length = 50,
                                      .star = "ui/icons/key",
                                      .rewards = &RewardsManager::towerLevelRewards,
                                      .goesOn = Storage::Flag("ContinueAfterTowerLevel"),
                                      .wonKey = "PrincessLevels",
                                      .successKey = "TowerLevel",
                                      .allStarsKey = "Key",
                                      .placeKey = "LastTowerLevel"};

}  // namespace quill
