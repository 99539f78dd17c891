// A typeface: one or more font files. Characters that the first one lacks are taken from the next.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace quill {

class FontFace;  // a single font file

class Font {
 public:
  // Takes "Latin", "Cyrillic", "Arabic", "Japanese", "Korean" or "Chinese". Fonts are loaded once and cached.
  // An unknown name is logged and returns the Latin font.
  static const Font& Get(std::string_view name);

  const std::string& Name() const { return name; }
  const std::vector<std::shared_ptr<FontFace>>& Faces() const { return faces; }  // never empty
  const FontFace& First() const { return *faces.front(); }

 private:
  friend class FontCache;
  std::string name;
  std::vector<std::shared_ptr<FontFace>> faces;
};

// The language, such as "tr_TR", for shaping and uppercase. Some languages have a typeface of their own.
const std::string& TextLanguage();
void SetTextLanguage(std::string language);

}  // namespace quill
