// The one linear map that takes points closest to where they are now.
#pragma once

#include <span>

#include "engine/data/affine.h"

namespace quill {

struct Moved {
  Vec2 from, to;
  double weight = 1;
};

// Its origin takes the points' common middle along. Points on one line give the identity, moved.
Affine BestFit(std::span<const Moved> points);

}  // namespace quill
