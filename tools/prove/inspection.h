// Plays levels with the shots (pulls) stored in their files, and inspects each stage.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

using Levels = std::vector<std::string>;

// Takes a picture of each stage before each shot, and one at the end.
void TakePictures(Driver& game, const Levels& levels, const std::filesystem::path& folder);

// Inspects a stage as it begins, in a fork of the game, and returns the problems found. Texts that differ
// only in the brackets at their end count as the same problem.
using Inspection = std::vector<std::string> (*)(Driver& game);
// Plays each level once per random seed, and inspects its stages. Prints the problems, and in how many games
// each was found. Returns true if there are none.
bool InspectStages(Driver& game, const Levels& levels, std::size_t seeds, std::size_t gamesAtOnce,
                   Inspection inspect);

void MeasureAndPrintSpeed(Driver& game, const Levels& levels, std::size_t gamesAtOnce);

// Prints the memory that pictures take up after a few seconds in each level, one level after another. The
// screen must not be opened as `hidden`, because pictures are never unloaded then.
void PrintMemory(Driver& game, const Levels& levels);

}  // namespace quill
