#include "engine/text/unicode.h"

namespace quill {

std::u32string ToCharacters(std::string_view utf8) {
  std::u32string characters;
  characters.reserve(utf8.size());
  for (std::size_t i = 0; i < utf8.size();) {
    const auto first = static_cast<unsigned char>(utf8[i]);
    const int length = first < 0x80       ? 1
                       : first >> 5 == 6  ? 2
                       : first >> 4 == 14 ? 3
                       : first >> 3 == 30 ? 4
                                          : 0;
    char32_t c = length == 1 ? first : first & (0x7F >> length);
    bool isBroken = length == 0 || i + length > utf8.size();
    for (int k = 1; k < length && !isBroken; ++k) {
      const auto next = static_cast<unsigned char>(utf8[i + k]);
      isBroken = next >> 6 != 2;
      c = c << 6 | (next & 0x3F);
    }
    characters += isBroken ? U'\uFFFD' : c;
    i += isBroken ? 1 : length;
  }
  return characters;
}

std::string ToUtf8(std::u32string_view characters) {
  std::string utf8;
  for (const char32_t c : characters) {
    if (c < 0x80) {
      utf8 += static_cast<char>(c);
    } else if (c < 0x800) {
      utf8 += static_cast<char>(0xC0 | c >> 6);
      utf8 += static_cast<char>(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
      utf8 += static_cast<char>(0xE0 | c >> 12);
      utf8 += static_cast<char>(0x80 | (c >> 6 & 0x3F));
      utf8 += static_cast<char>(0x80 | (c & 0x3F));
    } else {
      utf8 += static_cast<char>(0xF0 | c >> 18);
      utf8 += static_cast<char>(0x80 | (c >> 12 & 0x3F));
      utf8 += static_cast<char>(0x80 | (c >> 6 & 0x3F));
      utf8 += static_cast<char>(0x80 | (c & 0x3F));
    }
  }
  return utf8;
}

bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000 || c == phraseEnd; }

namespace {

// Chinese and Japanese characters. Lines may break between any two of them, except before or after the
// punctuation and small kana listed below.
bool IsIdeograph(char32_t c) {
  return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || c >= 0x20000;
}

bool MayStartLine(char32_t c) {
  static constexpr std::u32string_view never =
      U"、。，．・：；？！）」』】〕》〉”’ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ!?,.:;)]}%…";
  return never.find(c) == never.npos;
}

bool MayEndLine(char32_t c) {
  static constexpr std::u32string_view never = U"（「『【〔《〈“‘([{$¥";
  return never.find(c) == never.npos;
}

}  // namespace

bool MayBreakBetween(char32_t before, char32_t after, bool hasPhrases) {
  if (IsSpace(after)) return false;  // spaces stay at the end of their line
  if (IsSpace(before)) return true;
  if (before == nonBreakingSpace || after == nonBreakingSpace || before == narrowNonBreakingSpace ||
      after == narrowNonBreakingSpace)
    return false;
  if (IsIdeograph(before) || IsIdeograph(after))
    return !hasPhrases && MayEndLine(before) && MayStartLine(after);
  return before == '-' && after >= 'A';
}

}  // namespace quill
