// Writes a level as records, for tools that want lists of things instead of text made by hand. What a record
// can't tell whole stays text: scenery, houses, whatever others name. LevelRecords reads both.
#pragma once

#include "engine/data/json.h"

namespace quill {

// Played::Now() tells which level it is, and so which lists there are.
Json WithRecords(Json level);

}  // namespace quill
