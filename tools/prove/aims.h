// Checks that each stage needs an aim of its own, by trying the same common pulls on all stages.
#pragma once

#include "game/devtools/driver.h"
#include "tools/prove/inspection.h"

namespace quill {

// Prints how often each pull clears a stage, by island. With `stageByStage`, prints a table by stage first,
// which tells a level designer what wins each one.
void CompareAims(Driver& game, const Levels& levels, std::size_t atOnce, bool stageByStage);

}  // namespace quill
