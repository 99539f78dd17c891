// The map that the player saw last: an island's or the tower's. The level map shows it again.
#pragma once

#include "engine/assets/names.h"
#include "game/profile/save/storage.h"

namespace quill::LastMap {

inline constexpr Storage::Number kind{"subMapIndex"};      // of what is played there
inline constexpr Storage::Number island{"CurrentIsland"};  // from 0

int Island();  // one that exists, whatever the save says
bool IsTower();
TemplateName Address();

}  // namespace quill::LastMap
