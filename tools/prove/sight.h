// What of a stage can't be seen as it begins: what the view doesn't show, what lies under a button or a
// display, stars that are taken already, and rooms that look like a button.
#pragma once

#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

// Enemies, stars and whatever else a shot may be meant for, on screens of all shapes, with three weapons and
// the hearts of a boss. It changes the screen: look in a copy of the game.
std::vector<std::string> WhatIsHidden(Driver& game);

}  // namespace quill
