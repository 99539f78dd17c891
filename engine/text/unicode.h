// UTF-8 conversion and line breaking.
#pragma once

#include <string>
#include <string_view>

namespace quill {

std::u32string ToCharacters(std::string_view utf8);  // invalid bytes become U+FFFD
std::string ToUtf8(std::u32string_view characters);

inline constexpr char32_t nonBreakingSpace = 0x00A0;
inline constexpr char32_t narrowNonBreakingSpace = 0x202F;

// A zero-width space. Chinese and Japanese texts with phrases separated by it are only broken there.
inline constexpr char32_t phraseEnd = 0x200B;

inline constexpr char32_t leftToRightMark = 0x200E;

bool IsSpace(char32_t c);  // where a line may break
// True when a line may end after `before` and the next one start with `after`. In a text that marks its
// phrases (`hasPhrases`), ideographs stay on the line of their phrase.
bool MayBreakBetween(char32_t before, char32_t after, bool hasPhrases = false);

}  // namespace quill
