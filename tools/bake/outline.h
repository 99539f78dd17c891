// A phone works for every pixel of a triangle, also for those where nothing can be seen. So a large picture
// is drawn as a band that bends about what there is of it.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "tools/bake/sheet.h"

namespace quill::bake {

struct Outline {
  bool runsDown = false;  // else across
  // At even distances along the band, two each: its left and right edge, or its upper and lower one. In
  // pixels.
  std::vector<int> edges;
};

// Nothing for a picture that fills its box, or is so small that more corners would cost more.
std::optional<Outline> OutlineOf(const Picture& picture);

// The radius of the hole in a picture that is nothing but a ring, in pixels.
std::optional<int> HoleOf(const Picture& picture);

// The first and the last of the most rows in which a picture as wide as the view hides whatever lies behind
// it.
std::optional<std::array<int, 2>> SolidRowsOf(const Picture& picture);

}  // namespace quill::bake
