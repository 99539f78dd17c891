// Renders glyphs into shared textures, once for each size and outline, and caches them.
#pragma once

#include <cstdint>

#include "engine/render/sprite.h"

namespace quill {

class FontFace;

struct CachedGlyph {
  const Texture* texture = nullptr;  // null for blanks
  Uv uv;
  Rect area;  // in pixels, relative to the glyph's origin on the baseline, y up
};

namespace GlyphCache {

// With an outline, returns the glyph's shape grown by that many pixels, to be drawn below the glyph itself.
CachedGlyph Get(const FontFace& face, std::uint32_t glyph, double pixelSize, double outline);

// Call between frames. Clears the cache when outdated sizes have filled too many textures, or when the
// graphics context was lost.
void ClearIfStale();
int ClearCount();  // how often the cache was cleared, which invalidates all earlier CachedGlyphs

}  // namespace GlyphCache

}  // namespace quill
