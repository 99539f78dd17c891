#include "engine/text/font.h"

#include <map>
#include <optional>

#include "engine/assets/folders.h"
#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/text/font_face.h"

namespace quill {

namespace {

std::string language = "en_US";

}  // namespace

// Loads and caches all fonts. fonts.json lists the files of each in order of preference, and may have a
// separate list for a language: { "Latin": ["LilitaOne.ttf", "Rubik.ttf"], "Latin tr": ["Rubik.ttf"] }
class FontCache {
 public:
  static FontCache& Get() {
    static FontCache shelf;
    return shelf;
  }

  const Font* Find(const std::string& name) {
    const auto files = table.find(name);
    if (files == table.end()) return nullptr;
    Font& font = fonts[name];
    font.name = name;
    if (font.faces.size() < files->size()) {  // on the web, some files are downloaded later
      font.faces.clear();
      for (const Json& file : *files)
        if (auto face =
                file.is_string() ? FaceOf(BakedFolder() / "fonts" / file.get<std::string>()) : nullptr)
          font.faces.push_back(face);
    }
    return font.faces.empty() ? nullptr : &font;
  }

  // An empty font, so that the game runs without font files, though without any text.
  static const Font& Nothing() {
    static const Font empty = [] {
      Log::Error("There is no font");
      Font font;
      font.name = "Latin";
      font.faces.push_back(std::make_shared<FontFace>());
      return font;
    }();
    return empty;
  }

 private:
  FontCache() {
    const auto file = BakedFolder() / "fonts" / "fonts.json";
    table = ReadJsonFile(file).value_or(Json::object());
  }

  std::shared_ptr<FontFace> FaceOf(const std::filesystem::path& file) {
    if (!std::filesystem::exists(file)) return nullptr;
    const auto [known, isNew] = faces.try_emplace(file);
    auto& face = known->second;
    if (!isNew) return face;
    try {
      face = std::make_shared<FontFace>(file);
      const auto bolder = table.find("bolder");
      if (bolder != table.end()) face->bolder = bolder->value(file.filename().string(), 0.0);
    } catch (const std::exception& error) {
      Log::Error("{}", error.what());
    }
    return face;
  }

  Json table = Json::object();
  std::map<std::filesystem::path, std::shared_ptr<FontFace>> faces;
  std::map<std::string, Font> fonts;
};

const Font& Font::Get(std::string_view name) {
  FontCache& shelf = FontCache::Get();
  const std::string wanted(name.empty() ? "Latin" : name);
  if (const Font* own = shelf.Find(wanted + " " + language.substr(0, 2))) return *own;
  if (const Font* found = shelf.Find(wanted)) return *found;
  if (wanted != "Latin") Log::Error("There is no font {}", wanted);
  const Font* latin = shelf.Find("Latin");
  return latin ? *latin : FontCache::Nothing();
}

const std::string& TextLanguage() { return language; }
void SetTextLanguage(std::string name) { language = std::move(name); }

}  // namespace quill
