// Finds out how a level can be won: where the player stands ready, every aim is tried, each in a copy of the
// game of its own.
#pragma once

#include <string>
#include <vector>

#include "tools/prove/level_play.h"

namespace quill {

using Book = std::vector<std::vector<Pull>>;  // for each stage; the later pulls only if they are needed

// How it is won under each of the seeds 1 to `seeds`. Prints what it finds, stage by stage. An empty book:
// the level can't be won this way.
Book StudyLevel(Driver& game, const std::string& level, int seeds, std::size_t atOnce);

// Prints a table: how far the pulls in the levels' files can be missed, which share of all aims clears a
// stage at once, how many stars some shot takes.
void MeasureLevels(Driver& game, const std::vector<std::string>& levels, std::size_t atOnce);

}  // namespace quill
