// Lays out text: shapes it, breaks it into lines and positions every glyph. Supports right-to-left scripts
// and the tags of tagged_text.h.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/color.h"
#include "engine/data/vec2.h"
#include "engine/text/font.h"

namespace quill {

enum class TextAlign { Left, Center, Right };

struct TextStyle {
  const Font* font = nullptr;  // null means Latin
  double size = 40;            // height of an em in layout units
  double lineSpacing = 1;      // factor on the font's line height
  TextAlign align = TextAlign::Center;
  bool wrap = true;
  bool rightToLeft = false;
};

// A positioned glyph or inline picture.
struct TextGlyph {
  const FontFace* face = nullptr;  // null for a picture
  std::uint32_t glyph = 0;
  std::string sprite;
  Vec2 origin;  // on the baseline, relative to the center of the text
  double advance = 0;
  std::optional<Color> color;  // from a <color> tag
  int line = 0;
};

struct TextLayout {
  std::vector<TextGlyph> glyphs;
  Vec2 size;             // width of the widest line, height of all lines
  double inkHeight = 0;  // from the top of the first line's capitals to the last baseline
  int lines = 0;
};

// Wraps and aligns the lines within `width`. If that is 0, lines aren't wrapped and align with the widest
// one. The vertical center lies halfway between the top of the first line's capitals and the last baseline.
TextLayout LayOutText(std::string_view text, const TextStyle& style, double width = 0);

// Finds the largest font size between `smallest` and `largest` at which the text fits into the box. Returns
// `smallest` when none does.
double FitTextSize(std::string_view text, TextStyle style, Vec2 box, double smallest, double largest);

}  // namespace quill
