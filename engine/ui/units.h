// Sprites are measured in the world's units, of which the interface counts smaller ones.
#pragma once

namespace quill {

inline constexpr double unitsPerWorldUnit = 100;

}  // namespace quill
