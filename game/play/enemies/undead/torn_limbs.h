// How a zombie comes apart: it loses two or three limbs and shows the stumps. The stumps are hidden objects
// named "Torn" in the parts that stay.
#pragma once

#include <string_view>

namespace quill {

class Figure;

// The figure must be a ragdoll already. The limb named `alwaysTornLimb` always comes off.
void TearLimbsOff(Figure& figure, std::string_view alwaysTornLimb = {});

}  // namespace quill
