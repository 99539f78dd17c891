#include "engine/text/font_face.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>

#include <stdexcept>

namespace quill {

namespace {

// Line height in em; some fonts ask for twice their letters' height.
constexpr double tightest = 1.1, loosest = 1.35;

FT_Library Library() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

}  // namespace

FontFace::FontFace() : shaper(hb_font_get_empty()) {}

FontFace::FontFace(const std::filesystem::path& file) {
  if (FT_New_Face(Library(), file.c_str(), 0, &face)) throw std::runtime_error(file.string() + " is no font");
  hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
  hb_face_t* shapingFace = hb_face_create(blob, 0);
  shaper = hb_font_create(shapingFace);
  hb_font_set_scale(shaper, unitsPerEm, unitsPerEm);
  hb_face_destroy(shapingFace);
  hb_blob_destroy(blob);

  hb_glyph_extents_t extents;
  hb_codepoint_t glyph = 0;
  if (hb_font_get_nominal_glyph(shaper, 'H', &glyph) && hb_font_get_glyph_extents(shaper, glyph, &extents) &&
      extents.y_bearing > 0)
    scale = capitalHeight * unitsPerEm / extents.y_bearing;
  const int units = static_cast<int>(std::lround(unitsPerEm * scale));
  hb_font_set_scale(shaper, units, units);

  const double em = face->units_per_EM ? face->units_per_EM : 1000;
  lineHeight = std::clamp(face->height / em * scale, tightest, loosest);
}

FontFace::~FontFace() {
  hb_font_destroy(shaper);
  FT_Done_Face(face);
}

bool FontFace::Has(char32_t character) const { return FT_Get_Char_Index(face, character) != 0; }

}  // namespace quill
