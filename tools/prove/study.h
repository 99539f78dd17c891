// Finds out how a level can be won, by trying every aim at each stage, each in its own fork of the game.
#pragma once

#include <string>
#include <vector>

#include "tools/prove/level_play.h"

namespace quill {

// For each stage, its pulls in order. A stage's later pulls are only used while enemies are left.
using PullsByStage = std::vector<std::vector<Pull>>;

// Finds pulls that win the level under each of the seeds 1 to `seeds`, and prints its findings stage by
// stage. Returns nothing if the level can't be won this way.
PullsByStage FindWinningPulls(Driver& game, const std::string& level, int seeds, std::size_t gamesAtOnce);

// Prints a table of how hard the levels are: by how many degrees the winning pulls in the level's file may be
// off, which share of all possible aims clears a stage with one shot, and how many stars shots can collect.
void PrintDifficulty(Driver& game, const std::vector<std::string>& levels, std::size_t gamesAtOnce);

}  // namespace quill
