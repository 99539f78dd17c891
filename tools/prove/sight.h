// Finds what the player can't see as a stage begins: things outside the view, under a button or a display,
// stars that are taken already, and caves that look like a weapon button.
#pragma once

#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

// Checks enemies, stars and other targets on screens of all shapes, with three weapons and the hearts of a
// boss shown. Changes the screen's size, so call it in a fork of the game.
std::vector<std::string> FindHiddenTargets(Driver& game);

}  // namespace quill
