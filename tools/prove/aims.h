// Checks that each stage needs an aim of its own, by trying the same common pulls (angle and strength of a
// shot) on all stages.
#pragma once

#include "game/devtools/driver.h"
#include "tools/prove/inspection.h"

namespace quill {

// Prints how often each pull clears a stage, by island. With `stageByStage`, first prints a table that shows
// which pulls clear each stage.
void PrintWinsByPull(Driver& game, const Levels& levels, std::size_t gamesAtOnce, bool stageByStage);

}  // namespace quill
