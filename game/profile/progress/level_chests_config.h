// Which chest stands on the map's road after a level, and whether it still waits there.
#pragma once

#include <optional>
#include <string>

#include "game/profile/catalogue/remote_data.h"

namespace quill {

struct LevelChest;

namespace LevelChestsConfig {

// --- Gifts
LevelChest* FindChest(int level);        // opened or not; nothing where none stands
LevelChest* FindChestToOpen(int level);  // that still waits
void SetOpened(int level);

// --- Those whose contents cost a video. Left behind, such a chest waits once more, some levels on. The
// makers may send others in the place of those in assets/data/economy/video_chests.csv.
std::optional<RewardedChestConfig> FindVideoChest(int level);  // that still waits
bool IsLastChance(const RewardedChestConfig& chest, int level);
void SetVideoChestOpened(int level);
std::string ClaimedKey(const RewardedChestConfig& chest);
bool WasOpened(int level);  // a chest of either kind
void CountVideo();          // that was watched, wherever; the makers may want it to be so many at most

// The road ends after it, or another panel wants the stage: no chest of the makers' stands there.
bool IsKeptFree(int level);

}  // namespace LevelChestsConfig

}  // namespace quill
