// Text as people write it, with tags:
//   <color=#ffc533> … </color>   also a name: yellow, red, green, white …
//   <sprite=name>                a picture as high as the text
//   <br>                         a line break, as is "\n"
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/color.h"

namespace quill {

inline constexpr char32_t pictureMark = 0xFFFC;  // stands for a picture among the characters

struct TaggedCharacter {
  char32_t code;
  std::optional<Color> color;  // from a tag
  std::string sprite;
};

// Takes the tags out and leaves what they say with each character.
std::vector<TaggedCharacter> ReadTags(std::string_view text);

// Capitals as the present language writes them: i becomes İ in Turkish, ß becomes SS. Tags stay as they are.
std::string ToCapitals(std::string_view text);

}  // namespace quill
