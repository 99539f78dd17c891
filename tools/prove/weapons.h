// Compares all weapons on the same targets.
#pragma once

#include <cstddef>

#include "game/devtools/driver.h"

namespace quill {

// Prints the share of each target that one well-aimed shot destroys, and which weapons are clearly worse than
// a cheaper one.
void CompareWeapons(Driver& game, std::size_t gamesAtOnce);

}  // namespace quill
