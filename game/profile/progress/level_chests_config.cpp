#include "game/profile/progress/level_chests_config.h"

#include "game/profile/progress/player_progress.h"

namespace quill::LevelChestsConfig {

LevelChest* FindChest(int level) {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return nullptr;
  for (LevelChest& each : progress->rewardsManager.levelChests)
    if (each.unlockAfterLevel == level) return &each;
  return nullptr;
}

LevelChest* FindChestToOpen(int level) {
  LevelChest* chest = FindChest(level);
  if (!chest) return nullptr;
  const auto& opened = PlayerProgress::Instance()->levelChests;
  const auto found = opened.find(level);
  return found != opened.end() && !found->second ? chest : nullptr;
}

bool HasChestToOpenAfterLastLevel() { return FindChestToOpen(Storage::GetInt("LastLevel")); }

void SetOpened(int level) {
  if (!FindChest(level)) return;
  Storage::SetBool("IsLevel" + std::to_string(level) + "ChestOpened", true);
  PlayerProgress::Instance()->levelChests[level] = true;
}

}  // namespace quill::LevelChestsConfig
