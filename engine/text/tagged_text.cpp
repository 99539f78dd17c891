#include "engine/text/tagged_text.h"

#include <locale.h>
#include <wctype.h>

#include <map>

#include "engine/text/font.h"
#include "engine/text/unicode.h"

namespace quill {

namespace {

Color ColorOf(std::string_view name) {
  static const std::map<std::string_view, const char*> named = {
      {"white", "#fff4dc"}, {"yellow", "#ffc533"}, {"red", "#ff6a55"},    {"green", "#8fdc45"},
      {"blue", "#5cc0f5"},  {"purple", "#c79bff"}, {"orange", "#ff9a3c"}, {"black", "#2b1b36"}};
  if (const auto found = named.find(name); found != named.end()) return Color::FromHex(found->second);
  return Color::FromHex(name);
}

class TagReader {
 public:
  std::vector<TaggedCharacter> Read(std::u32string_view text) {
    for (std::size_t i = 0; i < text.size(); ++i) {
      const auto end = text[i] == '<' ? text.find(U'>', i) : text.npos;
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
      Add(pictureMark, std::string(Unquoted(tag.substr(7))));
    } else {
      return false;  // not a tag, so the "<" is text
    }
    return true;
  }

  static std::string_view Unquoted(std::string_view value) {
    return value.size() > 1 && value.front() == '"' ? value.substr(1, value.size() - 2) : value;
  }

  std::vector<TaggedCharacter> characters;
  std::vector<Color> colors;
};

}  // namespace

std::vector<TaggedCharacter> ReadTags(std::string_view text) { return TagReader().Read(ToCharacters(text)); }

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

}  // namespace quill
