// Levels are played by their pulls, and something is looked at on the way.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

using Levels = std::vector<std::string>;

// Of each stage before each shot, and of the end.
void TakePictures(Driver& game, const Levels& levels, const std::filesystem::path& folder);

// Looks at each stage as it begins, in a copy of the game. Findings are the same but for what stands in
// brackets at their end.
using Look = std::vector<std::string> (*)(Driver& game);
// Prints what is found, and in how many games. Whether that is nothing.
bool AreStagesFine(Driver& game, const Levels& levels, std::size_t seeds, std::size_t atOnce, Look look);

void ShowSpeed(Driver& game, const Levels& levels, std::size_t atOnce);

// What the pictures hold after some seconds in each level, one after another. Needs a screen that draws.
void ShowMemory(Driver& game, const Levels& levels);

}  // namespace quill
