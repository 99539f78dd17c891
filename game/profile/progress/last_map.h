// The map that the player saw last, an island's or the tower's. The level map opens with it.
#pragma once

#include "engine/assets/names.h"
#include "game/profile/save/storage.h"

namespace quill::LastMap {

inline constexpr Storage::Number kind{"subMapIndex"};      // a `PlayedLevel::Kind`
inline constexpr Storage::Number island{"CurrentIsland"};  // island index, from 0

int Island();  // clamped to the existing islands
bool IsTower();
TemplateName MapTemplate();

}  // namespace quill::LastMap
