#include "engine/text/paragraph.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>

#include "engine/text/font_face.h"
#include "engine/text/unicode.h"

namespace quill {

static_assert(std::is_same_v<FriBidiLevel, signed char>);

namespace {

constexpr double pictureSize = 1.05;  // of inline pictures, in em

bool HasNoWidth(char32_t c) { return c == phraseEnd || c == leftToRightMark; }

// Includes non-breaking spaces and invisible marks: many fonts lack them, so they are drawn as plain spaces.
bool IsBlank(char32_t c) {
  return IsSpace(c) || HasNoWidth(c) || c == nonBreakingSpace || c == narrowNonBreakingSpace;
}

bool IsSign(char32_t c) { return c == '+' || c == '-' || c == U'×'; }

// True when a line break here, after a hyphen, would leave only a few letters of the word on one side:
// "по-добре", "почему-то".
bool BreakLeavesShortWordPart(const std::vector<TaggedCharacter>& text, std::size_t at) {
  constexpr std::size_t least = 4;
  if (text[at - 1].code != '-') return false;
  if (at <= least || at + least > text.size()) return true;
  return std::any_of(text.begin() + at - 1 - least, text.begin() + at + least,
                     [](const TaggedCharacter& each) { return IsBlank(each.code); });
}

}  // namespace

Paragraph::Paragraph(std::vector<TaggedCharacter> text, const Font& font, const TextStyle& style)
    : text(std::move(text)), font(font), style(style), widths(this->text.size()) {
  FindBidiLevels();
  Shape();
}

void Paragraph::FindBidiLevels() {
  levels.resize(text.size());
  if (text.empty()) return;
  std::vector<FriBidiChar> codes(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) codes[i] = text[i].code;
  const auto length = static_cast<FriBidiStrIndex>(text.size());
  std::vector<FriBidiCharType> types(text.size());
  std::vector<FriBidiBracketType> brackets(text.size());
  fribidi_get_bidi_types(codes.data(), length, types.data());
  for (std::size_t i = 1; i < text.size(); ++i)  // a sign gets its number's direction: +5, ×3
    if (types[i] == FRIBIDI_TYPE_EN && IsSign(codes[i - 1])) types[i - 1] = FRIBIDI_TYPE_EN;
  fribidi_get_bracket_types(codes.data(), length, types.data(), brackets.data());
  // WLTR: the first letter decides the direction, since texts composed in code may be in any script.
  FriBidiParType direction = style.rightToLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_WLTR;
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()))
    std::fill(levels.begin(), levels.end(), FriBidiLevel(style.rightToLeft));  // out of memory
}

// Prefers one font file for the whole text, then one per word. Mixes them within a word as a last resort.
void Paragraph::ChooseFaces(std::size_t from, std::size_t to, std::vector<const FontFace*>& faces) const {
  for (const auto& face : font.Faces()) {
    if (!std::all_of(text.begin() + from, text.begin() + to, [&](const TaggedCharacter& each) {
          return each.code == pictureMark || IsBlank(each.code) || face->Has(each.code);
        }))
      continue;
    std::fill(faces.begin() + from, faces.begin() + to, face.get());
    return;
  }
  if (to - from <= 1) return;
  std::size_t start = from;
  for (std::size_t i = from + 1; i <= to; ++i) {
    if (i < to && !IsSpace(text[i - 1].code)) continue;
    if (i - start == to - from) break;
    ChooseFaces(start, i, faces);
    start = i;
  }
  if (start == from)
    for (std::size_t i = from; i < to; ++i) ChooseFaces(i, i + 1, faces);
}

void Paragraph::Shape() {
  std::vector<const FontFace*> faces(text.size(), &font.First());
  if (!text.empty()) ChooseFaces(0, text.size(), faces);
  for (std::size_t from = 0, to = 0; from < text.size(); from = to) {
    const bool isPicture = text[from].code == pictureMark;
    for (to = from + 1; to < text.size() && !isPicture; ++to)
      if (levels[to] != levels[from] || faces[to] != faces[from] || text[to].code == pictureMark) break;
    runs.push_back({from, to, isPicture ? nullptr : faces[from], levels[from], {}});
    if (isPicture)
      runs.back().glyphs.push_back({0, from, pictureSize, {}});
    else
      Shape(runs.back());
    for (const Shaped& each : runs.back().glyphs) widths[each.character] += each.advance;
  }
}

void Paragraph::Shape(Run& run) const {
  std::vector<std::uint32_t> codes(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) codes[i] = IsBlank(text[i].code) ? ' ' : text[i].code;
  hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_add_utf32(buffer, codes.data(), static_cast<int>(codes.size()), run.from,
                      static_cast<int>(run.to - run.from));
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_language(buffer, hb_language_from_string(TextLanguage().c_str(), 2));
  hb_shape(run.face->ShapingHandle(), buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
  constexpr double em = FontFace::unitsPerEm;
  for (unsigned i = 0; i < count; ++i) {
    const int width = HasNoWidth(text[info[i].cluster].code) ? 0 : places[i].x_advance;
    run.glyphs.push_back(
        {info[i].codepoint, info[i].cluster, width / em, {places[i].x_offset / em, places[i].y_offset / em}});
  }
  hb_buffer_destroy(buffer);
}

std::vector<Paragraph::Line> Paragraph::Break(double width) const {
  const bool hasPhrases = std::ranges::count(text, phraseEnd, &TaggedCharacter::code) > 0;
  std::vector<Line> lines;
  std::size_t from = 0, mayBreakAt = 0;
  double used = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (i > from && MayBreakBetween(text[i - 1].code, text[i].code, hasPhrases) &&
        !BreakLeavesShortWordPart(text, i))
      mayBreakAt = i;
    used += widths[i];
    if (used <= width || IsSpace(text[i].code) || mayBreakAt <= from) continue;
    lines.push_back(LineOf(from, mayBreakAt));
    from = mayBreakAt;
    used = 0;
    for (std::size_t k = from; k <= i; ++k) used += widths[k];
  }
  lines.push_back(LineOf(from, text.size()));
  return lines;
}

// Finds the narrowest width that doesn't need an additional line.
std::vector<Paragraph::Line> Paragraph::BreakEvenly(double width) const {
  constexpr double closeEnough = 0.1;
  std::vector<Line> lines = Break(width);
  if (lines.size() == 1) return lines;
  for (double narrow = 0, wide = width; wide - narrow > closeEnough;) {
    const double middle = (narrow + wide) / 2;
    std::vector<Line> closer = Break(middle);
    if (closer.size() > lines.size()) {
      narrow = middle;
    } else {
      wide = middle;
      lines = std::move(closer);
    }
  }
  return lines;
}

Paragraph::Line Paragraph::LineOf(std::size_t from, std::size_t to) const {
  std::size_t end = to;
  while (end > from && IsSpace(text[end - 1].code)) --end;
  double width = 0;
  for (std::size_t i = from; i < end; ++i) width += widths[i];
  return {from, end, width};
}

void Paragraph::Place(const Line& line, Vec2 at, int lineNumber, std::vector<TextGlyph>& glyphs) const {
  for (const Piece& piece : PiecesOf(line)) {
    for (const Shaped& each : runs[piece.run].glyphs) {
      if (each.character < piece.from || each.character >= piece.to) continue;
      const TaggedCharacter& character = text[each.character];
      TextGlyph glyph;
      glyph.face = runs[piece.run].face;
      glyph.glyph = each.glyph;
      glyph.sprite = character.sprite;
      glyph.origin = at + each.offset * style.size;
      glyph.advance = each.advance * style.size;
      glyph.color = character.color;
      glyph.line = lineNumber;
      at.x += glyph.advance;
      if (!IsBlank(character.code)) glyphs.push_back(std::move(glyph));
    }
  }
}

// Returns the line's runs, or the parts of them that are on the line, in visual order from left to right.
std::vector<Paragraph::Piece> Paragraph::PiecesOf(const Line& line) const {
  std::vector<Piece> pieces;
  int highest = 0;
  for (std::size_t i = 0; i < runs.size(); ++i) {
    const std::size_t from = std::max(runs[i].from, line.from), to = std::min(runs[i].to, line.to);
    if (from >= to) continue;
    pieces.push_back({i, from, to});
    highest = std::max(highest, runs[i].level);
  }
  for (int level = highest; level > 0; --level) {
    for (auto from = pieces.begin(); from != pieces.end();) {
      const auto isDeeper = [&](const Piece& each) { return runs[each.run].level >= level; };
      from = std::find_if(from, pieces.end(), isDeeper);
      const auto to = std::find_if_not(from, pieces.end(), isDeeper);
      std::reverse(from, to);
      from = to;
    }
  }
  return pieces;
}

}  // namespace quill
