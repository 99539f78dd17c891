#include "engine/text/text_layout.h"

#include <fribidi.h>
#include <hb.h>
#include <locale.h>
#include <wctype.h>

#include <algorithm>
#include <map>

#include "engine/text/font_face.h"
#include "engine/text/unicode.h"

namespace quill {

namespace {

constexpr char32_t pictureMark = 0xFFFC;

// Hard blanks, too, which many fonts lack: they are set as plain ones.
bool IsBlank(char32_t c) { return IsSpace(c) || c == hardSpace || c == narrowHardSpace; }
constexpr double pictureSize = 1.05;      // of pictures in the text, in em
constexpr double heightOfOneLine = 1.15;  // that a text needs, in em; the fonts' own figures differ too much

std::map<std::string, std::string>& TextSprites() {
  static std::map<std::string, std::string> sprites;
  return sprites;
}

struct Character {
  char32_t code;
  std::optional<Color> color;
  std::string sprite;
};

Color ColorOf(std::string_view name) {
  static const std::map<std::string_view, const char*> named = {
      {"white", "#fff4dc"}, {"yellow", "#ffc533"}, {"red", "#ff6a55"},    {"green", "#8fdc45"},
      {"blue", "#5cc0f5"},  {"purple", "#c79bff"}, {"orange", "#ff9a3c"}, {"black", "#2b1b36"}};
  if (const auto found = named.find(name); found != named.end()) return Color::FromHex(found->second);
  return Color::FromHex(name);
}

// Takes the tags out of a text and leaves what they say with each character.
class TagReader {
 public:
  std::vector<Character> Read(std::u32string_view text, bool tags) {
    for (std::size_t i = 0; i < text.size(); ++i) {
      const auto end = tags && text[i] == '<' ? text.find(U'>', i) : text.npos;
      if (end != text.npos && Apply(ToUtf8(text.substr(i + 1, end - i - 1))))
        i = end;
      else
        Add(text[i]);
    }
    return std::move(characters);
  }

 private:
  void Add(char32_t c, std::string sprite = {}) {
    characters.push_back(
        {c, colors.empty() ? std::nullopt : std::optional(colors.back()), std::move(sprite)});
  }

  bool Apply(std::string_view tag) {
    if (tag == "br" || tag == "br/") {
      Add('\n');
    } else if (tag.starts_with("color=")) {
      colors.push_back(ColorOf(Unquoted(tag.substr(6))));
    } else if (tag == "/color") {
      if (!colors.empty()) colors.pop_back();
    } else if (tag.starts_with("sprite=")) {
      const std::string id(Unquoted(tag.substr(7)));
      const auto known = TextSprites().find(id);
      Add(pictureMark, known == TextSprites().end() ? id : known->second);
    } else {
      return false;  // a plain "<"
    }
    return true;
  }

  static std::string_view Unquoted(std::string_view value) {
    return value.size() > 1 && value.front() == '"' ? value.substr(1, value.size() - 2) : value;
  }

  std::vector<Character> characters;
  std::vector<Color> colors;
};

// Everything between two line breaks. Lengths are in em, so that one shaping serves all sizes.
class Paragraph {
 public:
  Paragraph(std::vector<Character> text, const Font& font, const TextStyle& style)
      : text(std::move(text)), font(font), style(style), widths(this->text.size()) {
    FindLevels();
    Shape();
  }

  struct Line {
    std::size_t from, to;
    double width;  // without the blanks at its end
  };

  std::vector<Line> Break(double width) const {
    std::vector<Line> lines;
    std::size_t from = 0, mayBreakAt = 0;
    double used = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
      if (i > from && MayBreakBetween(text[i - 1].code, text[i].code)) mayBreakAt = i;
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

  // Adds a line's glyphs, from left to right, starting at a place on the baseline.
  void Place(const Line& line, Vec2 at, int lineNumber, std::vector<TextGlyph>& glyphs) const {
    for (const Piece& piece : PiecesOf(line)) {
      for (const Shaped& each : runs[piece.run].glyphs) {
        if (each.character < piece.from || each.character >= piece.to) continue;
        const Character& character = text[each.character];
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

  Line LineOf(std::size_t from, std::size_t to) const {
    std::size_t end = to;
    while (end > from && IsSpace(text[end - 1].code)) --end;
    double width = 0;
    for (std::size_t i = from; i < end; ++i) width += widths[i];
    return {from, end, width};
  }

  void FindLevels() {
    levels.resize(text.size());
    if (text.empty()) return;
    std::vector<FriBidiChar> codes(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) codes[i] = text[i].code;
    const auto length = static_cast<FriBidiStrIndex>(text.size());
    std::vector<FriBidiCharType> types(text.size());
    std::vector<FriBidiBracketType> brackets(text.size());
    fribidi_get_bidi_types(codes.data(), length, types.data());
    fribidi_get_bracket_types(codes.data(), length, types.data(), brackets.data());
    FriBidiParType direction = style.rightToLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction,
                                             levels.data()))
      std::fill(levels.begin(), levels.end(), FriBidiLevel(style.rightToLeft));  // out of memory
  }

  // A text looks best in one typeface; else each word does; only then letters are mixed.
  void ChooseFaces(std::size_t from, std::size_t to, std::vector<const FontFace*>& faces) const {
    for (const auto& face : font.Faces()) {
      if (!std::all_of(text.begin() + from, text.begin() + to, [&](const Character& each) {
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

  void Shape() {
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

  void Shape(Run& run) const {
    std::vector<std::uint32_t> codes(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) codes[i] = IsBlank(text[i].code) ? ' ' : text[i].code;
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, codes.data(), static_cast<int>(codes.size()), run.from,
                        static_cast<int>(run.to - run.from));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, hb_language_from_string(TextLanguage().c_str(), 2));
    hb_shape(run.face->Shaping(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* info = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    constexpr double em = FontFace::unitsPerEm;
    for (unsigned i = 0; i < count; ++i) {
      const double spacing = places[i].x_advance ? style.letterSpacing : 0;
      run.glyphs.push_back({info[i].codepoint,
                            info[i].cluster,
                            places[i].x_advance / em + spacing,
                            {places[i].x_offset / em, places[i].y_offset / em}});
    }
    hb_buffer_destroy(buffer);
  }

  // The runs of a line, or their parts, as they follow one another on the screen.
  std::vector<Piece> PiecesOf(const Line& line) const {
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

  std::vector<Character> text;
  const Font& font;
  const TextStyle& style;
  std::vector<double> widths;  // of each character; a ligature counts for its first one
  std::vector<FriBidiLevel> levels;
  std::vector<Run> runs;
};

std::vector<Paragraph> ParagraphsOf(std::string_view text, const Font& font, const TextStyle& style) {
  std::vector<Paragraph> paragraphs;
  std::vector<Character> part;
  for (Character& each : TagReader().Read(ToCharacters(text), style.tags)) {
    if (each.code == '\n')
      paragraphs.emplace_back(std::exchange(part, {}), font, style);
    else if (each.code != '\r')
      part.push_back(std::move(each));
  }
  paragraphs.emplace_back(std::move(part), font, style);
  return paragraphs;
}

}  // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style, double width) {
  const Font& font = style.font ? *style.font : Font::Get("");
  const std::vector<Paragraph> paragraphs = ParagraphsOf(text, font, style);

  struct PlacedLine {
    const Paragraph* paragraph;
    Paragraph::Line line;
  };
  std::vector<PlacedLine> lines;
  const double room = style.wrap && width > 0 ? width / style.size : 1e9;
  double widest = 0;
  for (const Paragraph& each : paragraphs) {
    for (const Paragraph::Line& line : each.Break(room)) {
      lines.push_back({&each, line});
      widest = std::max(widest, line.width * style.size);
    }
  }

  TextLayout layout;
  const double step = font.First().lineHeight * style.lineSpacing * style.size;
  layout.lines = static_cast<int>(lines.size());
  layout.size = {widest, (layout.lines - 1) * step + heightOfOneLine * style.size};
  const double box = width > 0 ? width : widest;
  layout.inkHeight = (layout.lines - 1) * step + FontFace::capitalHeight * style.size;
  double baseline = layout.inkHeight / 2 - FontFace::capitalHeight * style.size;
  for (int i = 0; i < layout.lines; ++i, baseline -= step) {
    const double rest = box - lines[i].line.width * style.size;
    const double left = style.align == TextAlign::Left     ? 0
                        : style.align == TextAlign::Center ? rest / 2
                                                           : rest;
    lines[i].paragraph->Place(lines[i].line, {left - box / 2, baseline}, i, layout.glyphs);
  }
  return layout;
}

double FitTextSize(std::string_view text, TextStyle style, Vec2 box, double smallest, double largest) {
  const Font& font = style.font ? *style.font : Font::Get("");
  const std::vector<Paragraph> paragraphs = ParagraphsOf(text, font, style);
  const auto fits = [&](double size) {
    double widest = 0;
    std::size_t lines = 0;
    for (const Paragraph& each : paragraphs) {
      for (const Paragraph::Line& line : each.Break(style.wrap ? box.x / size : 1e9)) {
        widest = std::max(widest, line.width);
        ++lines;
      }
    }
    const double height = heightOfOneLine + (lines - 1.0) * style.lineSpacing * font.First().lineHeight;
    return widest * size <= box.x + 0.01 && height * size <= box.y + 0.01;
  };
  if (fits(largest) || smallest >= largest) return largest;
  double low = smallest, high = largest;
  while (high - low > 0.5) {
    const double middle = (low + high) / 2;
    (fits(middle) ? low : high) = middle;
  }
  return std::floor(low);
}

std::string ToCapitals(std::string_view text) {
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  const bool isTurkish = TextLanguage().starts_with("tr");
  std::u32string capitals;
  bool isInTag = false;
  for (const char32_t c : ToCharacters(text)) {
    isInTag = c == '<' || (isInTag && c != '>');
    if (isInTag)
      capitals += c;
    else if (c == U'ß')
      capitals += U"SS";
    else if (c == 'i' && isTurkish)
      capitals += U'İ';
    else
      capitals += static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), unicode));
  }
  return ToUtf8(capitals);
}

void SetTextSprite(std::string id, std::string spriteName) {
  TextSprites()[std::move(id)] = std::move(spriteName);
}

}  // namespace quill
