// One font file, for shaping and for drawing its glyphs.
#pragma once

#include <cstdint>
#include <filesystem>

#include "engine/data/vec2.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace quill {

class FontFace {
 public:
  FontFace();                                            // without a single letter
  explicit FontFace(const std::filesystem::path& file);  // throws when the file is no font
  ~FontFace();
  FontFace(const FontFace&) = delete;
  FontFace& operator=(const FontFace&) = delete;

  bool Has(char32_t character) const;

  // All typefaces are set so that their capitals are equally high. In em.
  static constexpr double capitalHeight = 0.7;
  double scale = 1;  // of the font's own em
  double lineHeight = 1.2;
  double bolder = 0;  // by how much its letters are drawn fatter

  FT_FaceRec_* Drawing() const { return face; }
  hb_font_t* Shaping() const { return shaper; }  // its units: unitsPerEm
  static constexpr int unitsPerEm = 2048;

 private:
  FT_FaceRec_* face = nullptr;
  hb_font_t* shaper = nullptr;
};

}  // namespace quill
