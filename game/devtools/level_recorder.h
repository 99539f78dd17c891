// Writes a level as records, for tools that want lists of things instead of text made by hand. What a record
// can't tell whole stays text: scenery, houses, whatever others name. LevelRecords reads both.
#pragma once

#include "engine/data/json.h"
#include "game/profile/progress/played.h"

namespace quill {

Json WithRecords(const Played& which, Json level);

}  // namespace quill
