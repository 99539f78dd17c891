#include "game/profile/progress/level_chests_config.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/device/preferences.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/rewards_receiver.h"

namespace quill::LevelChestsConfig {

namespace {

struct VideoChest {
  static void Describe(Type<VideoChest>& type) {
    type.AddFields<&VideoChest::afterLevel, &VideoChest::againAfterLevel, &VideoChest::gold,
                   &VideoChest::gems>();
  }

  int afterLevel = 0, againAfterLevel = 0;
  int gold = 0, gems = 0;
};

std::vector<RewardedChestConfig> VideoChests() {
  std::vector<RewardedChestConfig> chests;
  if (RemoteData::RewardedChestsConfig) {
    for (const auto& [name, chest] : *RemoteData::RewardedChestsConfig) chests.push_back(chest);
    return chests;
  }
  static const std::vector<VideoChest> own = ReadTable<VideoChest>("video_chests");
  for (const VideoChest& each : own)
    chests.push_back({.Level = each.afterLevel,
                      .DuplicateToLevels = {each.againAfterLevel},
                      .Gold = each.gold,
                      .Crystals = each.gems});
  return chests;
}

bool IsItemOwned(const std::string& itemName) {
  const auto item = RewardsReceiver::FindItem(itemName);
  return item && PlayerProgress::Owns(*item);
}

// Counted per device, not per save. Falls back to the save's counter, which earlier versions used.
constexpr const char* videosWatched = "TotalRewardedAdWatchedCount";
int VideosWatched() { return Preferences::GetInt(videosWatched, PlayerProgress::rewardedAdsWatched); }

bool HasWatchedTooManyVideos(const RewardedChestConfig& chest) {
  return chest.MaxRewardedCount && VideosWatched() > *chest.MaxRewardedCount;
}

std::string OpenedSaveKey(int level) { return fmt::format("IsLevel{}ChestOpened", level); }
std::string VideoOpenedSaveKey(int level) { return fmt::format("ChestConfig_chest_opened_{}", level); }

}  // namespace

void CountVideo() { Preferences::SetInt(videosWatched, VideosWatched() + 1); }

LevelChest* FindChest(int level) {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return nullptr;
  for (LevelChest& each : progress->rewardsManager.levelChests)
    if (each.unlockAfterLevel == level) return &each;
  return nullptr;
}

LevelChest* FindChestToOpen(int level) {
  return Storage::GetBool(OpenedSaveKey(level)) ? nullptr : FindChest(level);
}

void SetOpened(int level) {
  if (FindChest(level)) Storage::SetBool(OpenedSaveKey(level), true);
}

std::string ClaimedSaveKey(const RewardedChestConfig& chest) {
  return fmt::format("ChestConfig_chest_claimed_{}", chest.Level);
}

bool IsLastChanceToOpen(const RewardedChestConfig& chest, int level) {
  return std::ranges::count(chest.DuplicateToLevels, level) > 0;
}

bool NeverHasVideoChest(int level) {
  return level % levelsInSeason == 0 || std::ranges::count(OpensAfter::all, level) > 0;
}

std::optional<RewardedChestConfig> FindVideoChest(int level) {
  if (NeverHasVideoChest(level) || FindChest(level) || Storage::GetBool(VideoOpenedSaveKey(level))) return {};
  for (const RewardedChestConfig& each : VideoChests()) {
    if (each.Level != level && !IsLastChanceToOpen(each, level)) continue;
    const bool isAvailable = !Storage::GetBool(ClaimedSaveKey(each)) && !HasWatchedTooManyVideos(each);
    return isAvailable && std::ranges::none_of(each.Items, IsItemOwned) ? std::optional(each) : std::nullopt;
  }
  return {};
}

void SetVideoChestOpened(int level) { Storage::SetBool(VideoOpenedSaveKey(level), true); }

bool WasChestOpened(int level) {
  return Storage::GetBool(OpenedSaveKey(level)) || Storage::GetBool(VideoOpenedSaveKey(level));
}

}  // namespace quill::LevelChestsConfig
