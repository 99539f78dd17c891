// Converts a level to records, i.e. lists of objects, for tools that can't edit the hand-written format.
// Objects that a record can't fully describe, such as scenery, stay in the hand-written format. A level may
// contain both.
#pragma once

#include "engine/data/json.h"
#include "game/profile/progress/played_level.h"

namespace quill {

Json ConvertToLevelRecords(const PlayedLevel& which, Json level);

}  // namespace quill
