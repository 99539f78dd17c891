// The little that the game needs to know about characters.
#pragma once

#include <string>
#include <string_view>

namespace quill {

std::u32string ToCharacters(std::string_view utf8);  // broken bytes become U+FFFD
std::string ToUtf8(std::u32string_view characters);

inline constexpr char32_t hardSpace = 0x00A0;
inline constexpr char32_t narrowHardSpace = 0x202F;

// Has no width. A Chinese or Japanese text that marks the ends of its phrases with it breaks only there.
inline constexpr char32_t phraseEnd = 0x200B;

inline constexpr char32_t leftToRightMark = 0x200E;

bool IsSpace(char32_t c);  // at which a line may break
// Whether a line may end after one character and go on with the next.
bool MayBreakBetween(char32_t before, char32_t after, bool hasPhrases = false);

}  // namespace quill
