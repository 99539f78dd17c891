#include "tools/check/names.h"

#include <fstream>
#include <map>
#include <pugixml.hpp>

#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "tools/check/report.h"

namespace quill {

namespace {

namespace fs = std::filesystem;

// All names that exist in the assets, by kind.
struct Names {
  using Set = std::set<std::string, std::less<>>;
  std::map<NameKind, Set> known;  // without templates, which Assets::Has() knows

  Names() {
    if (const auto atlas = ReadJsonFile(BakedFolder() / "atlas.json"))
      for (const auto& [name, sprite] : atlas->at("sprites").items()) {
        known[NameKind::Sprite].insert(name);
        known[NameKind::Sheet].insert(name.substr(0, name.rfind('/')));
      }
    for (const auto& [name, file] : ListAssets({"rigs"})) known[NameKind::Rig].insert(name);
    for (const fs::path& file : FilesIn(BakedFolder() / "sounds", ".ogg")) {
      const std::string clip = file.stem();
      known[NameKind::Sound].insert(
          {clip, clip.substr(0, clip.rfind('-'))});  // "Coins-3" and the sound event "Coins"
    }
    known[NameKind::Text] = IdsIn("Localization_en_US.xml");
    known[NameKind::Item] = IdsIn("OutfitsLocalizations_en_US.xml");
    if (const auto table = ReadJsonFile(AssetsFolder() / "fonts/fonts.json"))
      for (const auto& [name, files] : table->items()) known[NameKind::Font].insert(name);
  }

  static Set IdsIn(const char* file) {
    Set ids;
    pugi::xml_document document;
    document.load_file((AssetsFolder() / "texts" / file).c_str());
    for (const pugi::xpath_node& text : document.select_nodes("//*[@ID]"))
      ids.insert(text.node().attribute("ID").value());
    return ids;
  }

  bool Has(NameKind kind, const std::string& name) const {
    return kind == NameKind::Template ? Assets::Has(name) : known.at(kind).contains(name);
  }
};

const char* KindName(NameKind kind) {
  static constexpr const char* names[] = {"sprite",   "sheet", "rig",  "sound",
                                          "template", "text",  "item", "font"};
  return names[static_cast<int>(kind)];
}

const Names& NamesOfAssets() {
  static const Names names;
  return names;
}

// Returns file and line of the first place in the code that contains the words.
std::string FindFirstMentionInCode(const std::string& words) {
  const fs::path sources = AssetsFolder().parent_path();
  for (const char* ending : {".cpp", ".h"})
    for (const fs::path& file : FilesIn(sources / "game", ending)) {
      std::ifstream in(file);
      std::string text;
      for (int line = 1; std::getline(in, text); ++line)
        if (text.find(words) != std::string::npos)
          return fmt::format("{}:{}", fs::relative(file, sources).string(), line);
    }
  return "game";
}

}  // namespace

const std::set<std::string, std::less<>>& KnownSprites() {
  return NamesOfAssets().known.at(NameKind::Sprite);
}

void CheckName(NameKind kind, const std::string& name, ReadContext& context) {
  if (!NamesOfAssets().Has(kind, name))
    context.Fail(fmt::format("there is no {} \"{}\"", KindName(kind), name));
}

void CheckNamesInCode() {
  for (const auto& [kind, name] : NamesInCode())
    if (!NamesOfAssets().Has(kind, name))
      Log::Error("{}: there is no {} \"{}\"",
                 FindFirstMentionInCode(fmt::format("\"{}\"_{}", name, KindName(kind))), KindName(kind),
                 name);
}

}  // namespace quill
