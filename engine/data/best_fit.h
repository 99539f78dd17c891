// Finds the affine transform that best maps points from their old to their new positions.
#pragma once

#include <span>

#include "engine/data/affine.h"

namespace quill {

struct Moved {
  Vec2 from, to;
  double weight = 1;
};

// Maps the points' weighted center exactly. If all points are on one line, the result is only a translation.
Affine BestFit(std::span<const Moved> points);

}  // namespace quill
