// The chests on the map's road: the level after which each chest stands, and whether it has been opened.
#pragma once

#include <optional>
#include <string>

#include "game/profile/catalogue/remote_data.h"

namespace quill {

struct LevelChest;

namespace LevelChestsConfig {

// --- Free chests
LevelChest* FindChest(int level);        // opened or not; null if there is none after this level
LevelChest* FindChestToOpen(int level);  // null if there is none or it has been opened
void SetOpened(int level);

// --- Chests that open after a rewarded video
// A chest that the player skips appears a second time some levels later. The remote configuration may replace
// the list in assets/data/economy/video_chests.csv.
std::optional<RewardedChestConfig> FindVideoChest(int level);  // nullopt if none is left
// True if the chest is offered after `level` for the second and last time.
bool IsLastChanceToOpen(const RewardedChestConfig& chest, int level);
void SetVideoChestOpened(int level);
std::string ClaimedSaveKey(const RewardedChestConfig& chest);
bool WasChestOpened(int level);  // whether a chest of either kind was opened after this level
// To be called after every rewarded video, wherever the player watched it. The remote configuration can hide
// chests from players who have watched many videos.
void CountVideo();

// True if no video chest may stand after this level, because the island ends there or a part of the game is
// unlocked.
bool NeverHasVideoChest(int level);

}  // namespace LevelChestsConfig

}  // namespace quill
