// A GPU shades every pixel of a triangle, even fully transparent ones. To reduce this overdraw, a large
// picture is drawn as a strip of quads that follows its visible part.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "tools/bake/sheet.h"

namespace quill::bake {

struct Outline {
  bool isVertical = false;  // the strip runs from top to bottom, else from left to right
  // Where the strip's two edges are, at evenly spaced places along the strip. Each place has two entries:
  // left and right edge if `isVertical`, else upper and lower edge. In pixels.
  std::vector<int> edges;
};

// Returns nothing if the picture fills its box, or is so small that the extra vertices would cost more.
std::optional<Outline> OutlineOf(const Picture& picture);

// If the picture is only a ring, returns the radius of its hole in pixels.
std::optional<int> RadiusOfHoleInRing(const Picture& picture);

// For a picture as wide as the view: the first and last row of its tallest fully opaque area, which hides
// everything behind it.
std::optional<std::array<int, 2>> SolidRowsOf(const Picture& picture);

}  // namespace quill::bake
