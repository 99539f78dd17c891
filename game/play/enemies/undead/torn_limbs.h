// How a leftover comes apart: a hit tears two or three of his limbs off, and shows the stumps that his figure
// keeps for it, each as a hidden "Torn" on the part that stays.
#pragma once

namespace quill {

class Figure;

void TearLimbsOff(Figure& figure);  // a limp one

}  // namespace quill
