// Which chest stands on the map's road after a level, and whether it still waits there.
#pragma once

namespace quill {

struct LevelChest;

namespace LevelChestsConfig {

LevelChest* FindChest(int level);        // opened or not; nothing where none stands
LevelChest* FindChestToOpen(int level);  // that still waits
bool HasChestToOpenAfterLastLevel();
void SetOpened(int level);

}  // namespace LevelChestsConfig

}  // namespace quill
