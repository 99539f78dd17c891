// The interface uses smaller units than the world. Sprites are measured in world units.
#pragma once

namespace quill {

inline constexpr double unitsPerWorldUnit = 100;

}  // namespace quill
