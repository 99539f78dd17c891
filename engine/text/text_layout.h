// Sets text: shapes it, breaks it into lines and places every glyph. Knows right-to-left scripts and the tags
// of tagged_text.h.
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
  const Font* font = nullptr;  // nothing: Latin
  double size = 40;            // of the em square, in the units of the layout
  double lineSpacing = 1;      // times the font's own
  TextAlign align = TextAlign::Center;
  bool wrap = true;
  bool rightToLeft = false;
};

// One glyph or picture.
struct TextGlyph {
  const FontFace* face = nullptr;  // nothing for a picture
  std::uint32_t glyph = 0;
  std::string sprite;
  Vec2 origin;  // on the baseline, seen from the middle of the text
  double advance = 0;
  std::optional<Color> color;  // from a tag
  int line = 0;
};

struct TextLayout {
  std::vector<TextGlyph> glyphs;
  Vec2 size;             // width of the widest line, height of all
  double inkHeight = 0;  // from the first line's capitals down to the last baseline
  int lines = 0;
};

// Lines are aligned within the width, or with the widest one where it is 0, which also switches wrapping off.
// Up and down, the middle lies between the first line's capitals and the last baseline.
TextLayout LayOutText(std::string_view text, const TextStyle& style, double width = 0);

// The largest size up to `largest` at which the text fits into the box, but no less than `smallest`.
double FitTextSize(std::string_view text, TextStyle style, Vec2 box, double smallest, double largest);

}  // namespace quill
