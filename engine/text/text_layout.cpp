#include "engine/text/text_layout.h"

#include <algorithm>

#include "engine/text/font_face.h"
#include "engine/text/paragraph.h"

namespace quill {

namespace {

constexpr double heightOfOneLine = 1.15;  // in em; the fonts' own values differ too much
constexpr double unbroken = 1e9;          // width for lines that are never wrapped

std::vector<Paragraph> ParagraphsOf(std::string_view text, const Font& font, const TextStyle& style) {
  std::vector<Paragraph> paragraphs;
  std::vector<TaggedCharacter> part;
  for (TaggedCharacter& each : ReadTags(text)) {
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
  const double available = style.wrap && width > 0 ? width / style.size : unbroken;
  double widest = 0;
  for (const Paragraph& each : paragraphs) {
    for (const Paragraph::Line& line : each.BreakEvenly(available)) {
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
      for (const Paragraph::Line& line : each.Break(style.wrap ? box.x / size : unbroken)) {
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

}  // namespace quill
