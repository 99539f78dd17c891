// A sprite's opaque parts, for whoever cuts it or cuts with it.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

struct Sprite;

struct AlphaPicture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> alpha;  // rows from the top
  Rect box;                         // in units about the sprite's pivot

  // 0 to 255, blended between pixels; 0 outside.
  double At(Vec2 point) const;
};

// Empty for a sprite without a picture.
const AlphaPicture& AlphaOf(const Sprite& sprite);

}  // namespace quill
