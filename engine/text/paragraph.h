// The lines between two line breaks: shaped once, broken for any width.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/text/tagged_text.h"
#include "engine/text/text_layout.h"

namespace quill {

// Lengths are in em, so that one shaping serves all sizes.
class Paragraph {
 public:
  // Font and style must outlive it.
  Paragraph(std::vector<TaggedCharacter> text, const Font& font, const TextStyle& style);

  struct Line {
    std::size_t from, to;
    double width;  // without the blanks at its end
  };
  std::vector<Line> Break(double width) const;
  std::vector<Line> BreakEvenly(double width) const;  // no more lines, but none of a single last word

  // Adds a line's glyphs, from left to right, starting at a place on the baseline.
  void Place(const Line& line, Vec2 at, int lineNumber, std::vector<TextGlyph>& glyphs) const;

 private:
  struct Shaped {
    std::uint32_t glyph;
    std::size_t character;
    double advance;
    Vec2 offset;
  };
  // Neighbours of one direction and one font file; their glyphs run from left to right.
  struct Run {
    std::size_t from, to;
    const FontFace* face;  // nothing for a picture
    int level;
    std::vector<Shaped> glyphs;
  };
  struct Piece {
    std::size_t run, from, to;
  };

  void FindLevels();
  void ChooseFaces(std::size_t from, std::size_t to, std::vector<const FontFace*>& faces) const;
  void Shape();
  void Shape(Run& run) const;
  Line LineOf(std::size_t from, std::size_t to) const;
  std::vector<Piece> PiecesOf(const Line& line) const;

  std::vector<TaggedCharacter> text;
  const Font& font;
  const TextStyle& style;
  std::vector<double> widths;       // of each character; a ligature counts for its first one
  std::vector<signed char> levels;  // how deeply each one's direction is nested; odd ones run to the left
  std::vector<Run> runs;
};

}  // namespace quill
