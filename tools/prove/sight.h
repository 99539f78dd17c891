// Finds things that the player can't see when a stage begins, because they are off screen or behind the HUD.
// Also finds stars that are collected before the first shot, and caves that can be mistaken for a weapon
// button because of their place on the screen.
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
