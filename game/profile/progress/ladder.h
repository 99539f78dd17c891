// A series of levels that are unlocked one after another: the islands, or the rooms of the tower. Stores the
// player's progress and the best result of every level.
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
  const char* star;  // sprite of a star; the tower uses keys instead
  std::vector<LevelReward> RewardsManager::*rewards;
  Storage::Flag goesOn;  // set after a win, so that the postman walks on when the map opens

  int Won() const;  // the highest level won
  void SetWon(int level) const;

  int Stars() const;           // total over all levels
  int Stars(int level) const;  // from the best result of this level
  // `success` ranges from 0 to 1 and is only stored if it beats the previous best.
  void Record(int level, float success) const;
  void ForgetStars() const;  // for debugging

  // Whether the player has ever collected all three stars in a single attempt.
  bool HasAllStars(int level) const;
  void SetHasAllStars(int level) const;

  int Place() const;  // the level at which the postman stands on the map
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
