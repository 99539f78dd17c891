// Loads every text file under assets/ as the game does, and tells what does not resolve: fields, methods,
// children, templates, sprites, sounds and texts, each with file and line.
#include <algorithm>
#include <fstream>
#include <iostream>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/assets/folders.h"
#include "engine/assets/names.h"
#include "engine/render/sprite.h"
#include "engine/text/tagged_text.h"
#include "engine/ui/frame.h"
#include "engine/ui/graphic.h"
#include "game/play/level/enemy.h"
#include "tools/check/pictures.h"
#include "tools/check/rigs.h"
#include "tools/check/tables.h"
#include "tools/check/tell.h"
#include "tools/check/text_fit.h"

namespace quill {

namespace {

namespace fs = std::filesystem;

std::vector<fs::path> Files(const fs::path& folder, std::string_view ending) {
  std::vector<fs::path> files;
  std::error_code missing;
  for (const auto& entry : fs::recursive_directory_iterator(folder, missing))
    if (entry.path().extension() == ending) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

// What the assets may name.
struct Names {
  using Set = std::set<std::string, std::less<>>;
  Set sprites, sheets, rigs, sounds, texts, items, fonts;

  Names() {
    if (const auto atlas = ReadJsonFile(BakedFolder() / "atlas.json"))
      for (const auto& [name, sprite] : atlas->at("sprites").items()) {
        sprites.insert(name);
        sheets.insert(name.substr(0, name.rfind('/')));
      }
    for (const auto& [name, file] : ListAssets({"rigs"})) rigs.insert(name);
    for (const fs::path& file : Files(BakedFolder() / "sounds", ".ogg")) {
      const std::string clip = file.stem();
      sounds.insert(clip);
      sounds.insert(clip.substr(0, clip.rfind('-')));  // the event of "Coins-3"
    }
    texts = IdsIn("Localization_en_US.xml");
    items = IdsIn("OutfitsLocalizations_en_US.xml");
    if (const auto table = ReadJsonFile(AssetsFolder() / "fonts/fonts.json"))
      for (const auto& [name, files] : table->items()) fonts.insert(name);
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
    switch (kind) {
      case NameKind::Sprite:
        return sprites.contains(name);
      case NameKind::Sheet:
        return sheets.contains(name);
      case NameKind::Rig:
        return rigs.contains(name);
      case NameKind::Sound:
        return sounds.contains(name);
      case NameKind::Template:
        return Assets::Has(name);
      case NameKind::Text:
        return texts.contains(name);
      case NameKind::Item:
        return items.contains(name);
      case NameKind::Font:
        return fonts.contains(name);
    }
    return false;
  }
};

const char* KindName(NameKind kind) {
  static constexpr const char* names[] = {"sprite",   "sheet", "rig",  "sound",
                                          "template", "text",  "item", "font"};
  return names[static_cast<int>(kind)];
}

const Names& AllNames() {
  static const Names names;
  return names;
}

void CheckName(NameKind kind, const std::string& name, ReadContext& context) {
  if (!AllNames().Has(kind, name)) context.Fail(fmt::format("there is no {} \"{}\"", KindName(kind), name));
}

// File and line of the first place where code says this.
std::string FindInCode(const std::string& words) {
  const fs::path sources = AssetsFolder().parent_path();
  for (const char* ending : {".cpp", ".h"})
    for (const fs::path& file : Files(sources / "game", ending)) {
      std::ifstream in(file);
      std::string text;
      for (int line = 1; std::getline(in, text); ++line)
        if (text.find(words) != std::string::npos)
          return fmt::format("{}:{}", fs::relative(file, sources).string(), line);
    }
  return "game";
}

void CheckNamesInCode() {
  for (const auto& [kind, name] : NamesInCode())
    if (!AllNames().Has(kind, name))
      Log::Error("{}: there is no {} \"{}\"", FindInCode(fmt::format("\"{}\"_{}", name, KindName(kind))),
                 KindName(kind), name);
}

// The file that a template's address stands for.
fs::path FileOf(const std::string& address) {
  static const FilesByName templates = ListAssets({"templates", "levels"});
  const auto found = templates.find(address);
  return found != templates.end() ? found->second : AssetsFolder() / address;
}

std::string LocateRead(const ReadContext& context, std::string_view message) {
  const fs::path file = FileOf(context.file);
  if (file.extension() != ".csv") return Locate(file, context.place, message);
  return fmt::format("assets/{}:{}", context.file,
                     1 + std::stoi(context.place.substr(context.place.find(' '))));
}

// Scenes are templates that nobody names.
std::vector<std::unique_ptr<Template>> ReadScenes() {
  std::vector<std::unique_ptr<Template>> scenes;
  for (const fs::path& file : Files(AssetsFolder() / "scenes", ".json"))
    if (const auto text = ReadJsonFile(file))
      scenes.push_back(
          std::make_unique<Template>(fs::relative(file, AssetsFolder()), *text, &Assets::Template));
  return scenes;
}

void CheckPicturesInTexts() {
  for (const fs::path& file : Files(AssetsFolder() / "texts", ".xml")) {
    pugi::xml_document document;
    document.load_file(file.c_str());
    for (const pugi::xpath_node& text : document.select_nodes("//*[@ID]"))
      for (const TaggedCharacter& each : ReadTags(text.node().text().get(), true))
        if (!each.sprite.empty() && !Sprites::Exists(each.sprite))
          Tell(file, text.node().attribute("ID").value(),
               fmt::format("there is no sprite \"{}\"", each.sprite));
  }
}

// How many numbers each text has room for.
std::map<std::string, long> Blanks(const fs::path& file) {
  std::map<std::string, long> blanks;
  pugi::xml_document document;
  document.load_file(file.c_str());
  for (const pugi::xpath_node& text : document.select_nodes("//*[@ID]")) {
    std::ostringstream words;
    text.node().print(words);
    blanks[text.node().attribute("ID").value()] = std::ranges::count(words.str(), '{');
  }
  return blanks;
}

void CompareTexts(const fs::path& file, const std::map<std::string, long>& english,
                  const std::map<std::string, long>& own) {
  for (const auto& [id, blanks] : english)
    if (!own.contains(id))
      Tell(file, "", fmt::format("the text \"{}\" is missing", id));
    else if (own.at(id) != blanks)
      Tell(file, id, fmt::format("has room for {} numbers, but for {} in English", own.at(id), blanks));
  for (const auto& [id, blanks] : own)
    if (!english.contains(id)) Tell(file, "", fmt::format("there is no text \"{}\" in English", id));
}

void CheckFontFiles() {
  const fs::path list = AssetsFolder() / "fonts/fonts.json";
  const Json table = ReadJsonFile(list).value_or(Json::object());
  for (const auto& [name, files] : table.items())
    for (const auto& [key, value] : files.items())
      if (const std::string file = value.is_string() ? value.get<std::string>() : key;
          !fs::exists(BakedFolder() / "fonts" / file))
        Tell(list, name, fmt::format("there is no file \"{}\"", file));
}

void CheckLanguages() {
  for (const std::string table : {"Localization_", "OutfitsLocalizations_"}) {
    const auto english = Blanks(AssetsFolder() / "texts" / (table + "en_US.xml"));
    for (const fs::path& file : Files(AssetsFolder() / "texts", ".xml"))
      if (file.filename().string().starts_with(table)) CompareTexts(file, english, Blanks(file));
  }
}

// Many templates may share one figure: the first speaks for all.
void CheckFigures(const std::vector<const Template*>& templates) {
  std::set<std::string> told;
  for (const Template* each : templates)
    for (const std::string& missing : MissingInFigures(each->Prototype()))
      if (told.insert(missing).second) Tell(FileOf(each->Address()), "", missing);
}

// A template that is based on another kind of enemy keeps that one's component, and would fight as two.
void CheckEnemies(const std::vector<const Template*>& templates) {
  for (const Template* each : templates)
    for (const Enemy* enemy : each->Prototype().GetAllInChildren<Enemy>(true))
      if (const auto all = enemy->Object().GetAll<Enemy>(); all.size() > 1 && all[0] == enemy)
        Tell(FileOf(each->Address()), enemy->Object().name,
             fmt::format("is both {} and {}; null takes one away", all[0]->TypeOfThis().name,
                         all[1]->TypeOfThis().name));
}

// A child without one was meant to change a label or picture of the base, which bears another name.
void CheckFrames(const std::vector<const Template*>& templates) {
  for (const Template* each : templates)
    for (const Graphic* graphic : each->Prototype().GetAllInChildren<Graphic>(true))
      if (!graphic->Get<UiFrame>())
        Tell(FileOf(each->Address()), graphic->Object().name,
             fmt::format("a {} without a UiFrame", graphic->TypeOfThis().name));
}

// Whether all pictures, sounds and fonts are as their texts say.
bool IsBaked() {
  const auto baked = fs::last_write_time(BakedFolder() / "done");
  for (const char* folder : {"art", "sounds", "music", "fonts"})
    for (const auto& entry : fs::recursive_directory_iterator(AssetsFolder() / folder))
      if (entry.last_write_time() > baked) return false;
  return true;
}

}  // namespace

}  // namespace quill

int main() {
  using namespace quill;
  if (!std::filesystem::exists(BakedFolder() / "done")) {
    std::cerr << "There are no pictures and sounds yet: ninja -C build check_assets bakes them\n";
    return 1;
  }
  if (!IsBaked())
    std::cout << "Pictures or sounds are newer than what is baked: ninja -C build check_assets\n";
  if (!AreFiguresWhole()) return 1;
  onNameRead = CheckName;
  ReadContext::locate = LocateRead;
  const auto scenes = ReadScenes();
  std::vector<const Template*> all;
  for (const auto& each : scenes) all.push_back(each.get());
  for (const std::string& address : Assets::Addresses())
    if (const Template* each = Assets::Template(address)) all.push_back(each);
  CheckFigures(all);
  CheckNamesInCode();
  CheckPicturesInTexts();
  CheckLanguages();
  CheckFontFiles();
  CheckTables(all);
  CheckTextsFit(all);
  CheckPictureLists(all, AllNames().sprites);
  CheckEnemies(all);
  CheckFrames(all);
  CheckRigs(all, AllNames().sprites);
  std::cout << fmt::format("checked {} templates, levels and scenes: {} problems\n", all.size(),
                           Log::ErrorCount());
  return Log::ErrorCount() > 0;
}
