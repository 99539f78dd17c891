// Text with tags:
//   <color=#ffc533> … </color>   also takes a name: yellow, red, green, white …
//   <sprite=name>                an inline picture as high as the text
//   <br>                         a line break, same as "\n"
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/color.h"

namespace quill {

inline constexpr char32_t pictureMark = 0xFFFC;  // placeholder for an inline picture

struct TaggedCharacter {
  char32_t code;
  std::optional<Color> color;  // from a <color> tag
  std::string sprite;
};

// Removes the tags and stores their effect with each character.
std::vector<TaggedCharacter> ReadTags(std::string_view text);

// Converts to uppercase by the rules of the current text language: in Turkish, i becomes İ. ß becomes SS.
// Tags stay unchanged.
std::string ToCapitals(std::string_view text);

}  // namespace quill
