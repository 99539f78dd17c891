// Pictures of glyphs, drawn once for each size in which they appear and kept on shared textures.
#pragma once

#include <cstdint>

#include "engine/render/sprite.h"

namespace quill {

class FontFace;

struct GlyphPicture {
  const Texture* texture = nullptr;  // nothing for a blank
  Uv uv;
  Rect area;  // in pixels about the glyph's place on the baseline, y up
};

namespace GlyphPictures {

// With an outline, the picture is the glyph's shape grown by that many pixels; it goes below the glyph
// itself.
GlyphPicture Of(const FontFace& face, std::uint32_t glyph, double pixelSize, double outline);

// Between two frames: starts afresh when sizes that nobody uses any more have filled too many textures, or
// the textures have lost what was written there.
void Tidy();
int TidiedCount();  // pictures from before are gone

}  // namespace GlyphPictures

}  // namespace quill
