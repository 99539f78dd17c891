// The alpha channel of a sprite, for cutting it into pieces or cutting its shape out of others.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

struct Sprite;

struct AlphaPicture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> alpha;  // rows from the top
  Rect box;                         // in units relative to the sprite's pivot

  // 0 to 255, interpolated between pixels; 0 outside the sprite.
  double AlphaAt(Vec2 point) const;
};

// Cached by the sprite's name. Empty for a sprite without a texture.
const AlphaPicture& AlphaOf(const Sprite& sprite);

}  // namespace quill
