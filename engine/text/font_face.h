// One font file, with the handles for shaping text and for drawing glyphs.
#pragma once

#include <cstdint>
#include <filesystem>

#include "engine/data/vec2.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace quill {

class FontFace {
 public:
  FontFace();                                            // an empty font without any glyphs
  explicit FontFace(const std::filesystem::path& file);  // throws when the file isn't a font
  ~FontFace();
  FontFace(const FontFace&) = delete;
  FontFace& operator=(const FontFace&) = delete;

  bool Has(char32_t character) const;

  // Height of capitals in em. All fonts are scaled to it, so that they look equally large.
  static constexpr double capitalHeight = 0.7;
  double scale = 1;  // factor on the font's own size
  double lineHeight = 1.2;
  double bolder = 0;  // extra weight: grows the glyphs' outlines by this, in em

  FT_FaceRec_* DrawingHandle() const { return face; }
  // Its lengths are in 1/unitsPerEm em and already multiplied by `scale`.
  hb_font_t* ShapingHandle() const { return shaper; }
  static constexpr int unitsPerEm = 2048;

 private:
  FT_FaceRec_* face = nullptr;
  hb_font_t* shaper = nullptr;
};

}  // namespace quill
