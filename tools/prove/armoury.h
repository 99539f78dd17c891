// All weapons against the same targets.
#pragma once

#include <cstddef>

#include "game/devtools/driver.h"

namespace quill {

// Prints what part of each target falls to one well aimed pull, and which weapons are plainly worse than a
// cheaper one.
void CompareWeapons(Driver& game, std::size_t atOnce);

}  // namespace quill
