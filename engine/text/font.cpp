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

// All typefaces. fonts.json names the files of each, the preferred one first, and may do so for one language:
// { "Latin": ["LilitaOne.ttf", "Rubik.ttf"], "Latin tr": ["Rubik.ttf"] }
class FontShelf {
 public:
  static FontShelf& Get() {
    static FontShelf shelf;
    return shelf;
  }

  const Font* Find(const std::string& name) {
    if (const auto found = fonts.find(name); found != fonts.end()) return &found->second;
    if (!table.contains(name)) return nullptr;
    Font font;
    font.name = name;
    for (const Json& file : table[name])
      if (auto face = FaceOf(BakedFolder() / "fonts" / file.get<std::string>())) font.faces.push_back(face);
    if (font.faces.empty()) return nullptr;
    return &fonts.emplace(name, std::move(font)).first->second;
  }

  // What every Debian machine with this game's packages has, for the time before the bake.
  const Font& LastResort() {
    Font& font = fonts["Latin"];
    font.name = "Latin";
    const std::string folder = "/usr/share/fonts/truetype/";
    if (font.faces.empty())
      for (const char* file : {"noto/NotoSans-Black.ttf", "noto/NotoSansArabic-Black.ttf",
                               "noto/NotoSans-Bold.ttf", "dejavu/DejaVuSans-Bold.ttf"})
        if (auto face = FaceOf(folder + file)) font.faces.push_back(face);
    if (font.faces.empty()) throw std::runtime_error("there is no font at all");
    return font;
  }

 private:
  FontShelf() {
    const auto file = BakedFolder() / "fonts" / "fonts.json";
    if (std::filesystem::exists(file)) table = ReadJsonFile(file).value_or(Json::object());
  }

  std::shared_ptr<FontFace> FaceOf(const std::filesystem::path& file) {
    auto& face = faces[file];
    if (face || !std::filesystem::exists(file)) return face;
    try {
      face = std::make_shared<FontFace>(file);
      if (table.contains("bolder")) face->bolder = table["bolder"].value(file.filename().string(), 0.0);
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
  FontShelf& shelf = FontShelf::Get();
  const std::string wanted(name.empty() ? "Latin" : name);
  if (const Font* own = shelf.Find(wanted + " " + language.substr(0, 2))) return *own;
  if (const Font* found = shelf.Find(wanted)) return *found;
  if (wanted != "Latin") Log::Error("There is no font {}", wanted);
  const Font* latin = shelf.Find("Latin");
  return latin ? *latin : shelf.LastResort();
}

const std::string& TextLanguage() { return language; }
void SetTextLanguage(std::string name) { language = std::move(name); }

}  // namespace quill
