// How a leftover comes apart: a hit tears two or three of his limbs off, and shows the stumps that his figure
// keeps for it, each as a hidden "Torn" on the part that stays.
#pragma once

#include <string_view>

namespace quill {

class Figure;

// Of a limp figure. The limb that is named comes off in any case.
void TearLimbsOff(Figure& figure, std::string_view certain = {});

}  // namespace quill
