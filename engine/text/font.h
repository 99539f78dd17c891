// A typeface with its fallbacks: what one file lacks, the next one has.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

class FontFace;  // one file

class Font {
 public:
  // "Latin", "Cyrillic", "Arabic", "Japanese", "Korean", "Chinese". Loaded once and kept; an unknown name is
  // logged and gives the Latin one.
  static const Font& Get(std::string_view name);

  const std::string& Name() const { return name; }
  const std::vector<std::shared_ptr<FontFace>>& Faces() const { return faces; }

 private:
  std::string name;
  std::vector<std::shared_ptr<FontFace>> faces;
};

}  // namespace quill
