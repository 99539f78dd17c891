// What becomes of a stage that nobody shoots at, though its enemies are awake.
#pragma once

#include <string>
#include <vector>

#include "game/devtools/driver.h"

namespace quill {

// Enemies who die by themselves, leave the picture, stand in rock, march on the spot, take a star, or throw
// and never hit, and turrets that never do. Nobody can kill the postman meanwhile: look in a copy of the
// game.
std::vector<std::string> WhatGoesWrongAlone(Driver& game);

}  // namespace quill
