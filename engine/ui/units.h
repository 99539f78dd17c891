// The interface uses smaller units than the world, in which sprites are measured.
#pragma once

namespace quill {

inline constexpr double unitsPerWorldUnit = 100;

}  // namespace quill
