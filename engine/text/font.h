// A typeface with its fallbacks: what one file lacks, the next one has.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace quill {

class FontFace;  // one file

class Font {
 public:
  // "Latin", "Cyrillic", "Arabic", "Japanese", "Korean", "Chinese". Loaded once and kept; an unknown name is
  // logged and gives the Latin one.
  static const Font& Get(std::string_view name);

  const std::string& Name() const { return name; }
  const std::vector<std::shared_ptr<FontFace>>& Faces() const { return faces; }  // at least one
  const FontFace& First() const { return *faces.front(); }

 private:
  friend class FontShelf;
  std::string name;
  std::vector<std::shared_ptr<FontFace>> faces;
};

// The language in which texts are shaped and capitals written: "tr_TR". A language may prefer another
// typeface.
const std::string& TextLanguage();
void SetTextLanguage(std::string language);

}  // namespace quill
