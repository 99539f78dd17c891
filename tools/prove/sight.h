// Finds what the player can't see as a stage begins: things off screen or behind the HUD, stars that are
// taken already, and caves that look like a weapon button.
#pragma once

#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

// Looks for hidden enemies, stars and other targets on screens of all shapes. Shows everything that the HUD
// can contain in this stage, such as a boss's hearts. Changes the screen's size, so call it in a fork of the
// game.
std::vector<std::string> FindHiddenTargets(Driver& game);

}  // namespace quill
