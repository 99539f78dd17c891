// The text between two explicit line breaks. It is shaped once and can then be wrapped at any width.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/text/tagged_text.h"
#include "engine/text/text_layout.h"

namespace quill {

// Lengths are in em, so that shaping once serves all font sizes.
class Paragraph {
 public:
  // `font` and `style` must outlive the paragraph.
  Paragraph(std::vector<TaggedCharacter> text, const Font& font, const TextStyle& style);

  struct Line {
    std::size_t from, to;
    double width;  // without trailing spaces
  };
  std::vector<Line> Break(double width) const;
  std::vector<Line> BreakEvenly(double width) const;  // as many lines as Break(), but of similar length

  // Adds a line's glyphs from left to right. `at` is the left end of the baseline.
  void Place(const Line& line, Vec2 at, int lineNumber, std::vector<TextGlyph>& glyphs) const;

 private:
  struct Shaped {
    std::uint32_t glyph;
    std::size_t character;
    double advance;
    Vec2 offset;
  };
  // Consecutive characters with the same direction and font file. Their glyphs run from left to right.
  struct Run {
    std::size_t from, to;
    const FontFace* face;  // null for a picture
    int level;
    std::vector<Shaped> glyphs;
  };
  struct Piece {
    std::size_t run, from, to;
  };

  void FindBidiLevels();
  void ChooseFaces(std::size_t from, std::size_t to, std::vector<const FontFace*>& faces) const;
  void Shape();
  void Shape(Run& run) const;
  Line LineOf(std::size_t from, std::size_t to) const;
  std::vector<Piece> PiecesOf(const Line& line) const;

  std::vector<TaggedCharacter> text;
  const Font& font;
  const TextStyle& style;
  std::vector<double> widths;       // per character; a ligature's width counts for its first one
  std::vector<signed char> levels;  // bidi embedding levels; odd ones are right-to-left
  std::vector<Run> runs;
};

}  // namespace quill
