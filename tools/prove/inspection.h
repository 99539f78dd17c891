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

// Whatever a shot may be meant for, as each stage begins. Prints what isn't.
bool AreAllInView(Driver& game, const Levels& levels, std::size_t atOnce);

void ShowSpeed(Driver& game, const Levels& levels, std::size_t atOnce);

// What the pictures hold after some seconds in each level, one after another. Needs a screen that draws.
void ShowMemory(Driver& game, const Levels& levels);

}  // namespace quill
