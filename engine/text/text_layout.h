// Sets text: shapes it, breaks it into lines and places every glyph. Knows right-to-left scripts and the tags
//   <color=#ffc533> … </color>   also a name: yellow, red, green, white …
//   <sprite=name>                a picture as high as the text
//   <br>                         a line break, as is "\n"
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/color.h"
#include "engine/data/vec2.h"
#include "engine/text/font.h"

namespace quill {

enum class TextAlign { Left, Center, Right };

struct TextStyle {
  const Font* font = nullptr;  // nothing: Latin
  double size = 40;            // of the em square, in the units of the layout
  double lineSpacing = 1;      // times the font's own
  double letterSpacing = 0;    // in em
  TextAlign align = TextAlign::Center;
  bool wrap = true;
  bool rightToLeft = false;
  bool tags = true;
};

// One drawn glyph or picture. Corners: lower left, upper left, upper right, lower right.
struct TextGlyph {
  const FontFace* face = nullptr;  // nothing for a picture
  std::uint32_t glyph = 0;
  std::string sprite;
  Vec2 origin;  // on the baseline
  double size = 0;
  double advance = 0;
  Color color;  // white where no tag names one
  bool hasColor = false;
  std::size_t character = 0;  // index of its first byte in the text
  int line = 0;
};

struct TextLayout {
  std::vector<TextGlyph> glyphs;
  Rect bounds;  // of the lines; its origin is the middle of the box, y up
  int lines = 0;
  bool brokeWord = false;  // a word was wider than the box
};

// Width 0: as wide as it needs.
TextLayout LayOutText(std::string_view text, const TextStyle& style, double width = 0);

// The largest size up to `largest` at which the text fits into the box, but no less than `smallest`.
double FitTextSize(std::string_view text, TextStyle style, Vec2 box, double smallest, double largest);

// Capitals as the language writes them: i becomes İ in Turkish, ß stays a letter of its own rank.
std::string ToCapitals(std::string_view text, std::string_view language);

}  // namespace quill
