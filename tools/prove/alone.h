// Finds out what goes wrong in a stage when the enemies are awake but the player never shoots.
#pragma once

#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

// Reports enemies that die by themselves, leave the view, stand in rock, walk on the spot, take a star, or
// throw without ever hitting, and turrets that never hit. Makes the postman practically immortal, so call it
// in a fork of the game.
std::vector<std::string> FindIdleProblems(Driver& game);

}  // namespace quill
