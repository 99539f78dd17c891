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
#include "game/play/level/enemy.h"
#include "tools/check/contours.h"
#include "tools/check/rigs.h"
#include "tools/check/tables.h"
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
  std::set<std::string, std::less<>> sprites, sounds, texts;

  Names() {
    if (const auto atlas = ReadJsonFile(BakedFolder() / "atlas.json"))
      for (const auto& [name, sprite] : atlas->at("sprites").items()) sprites.insert(name);
    for (const fs::path& file : Files(BakedFolder() / "sounds", ".ogg")) {
      const std::string clip = file.stem();
      sounds.insert(clip);
      sounds.insert(clip.substr(0, clip.rfind('-')));  // the event of "Coins-3"
    }
    for (const char* file : {"Localization_en_US.xml", "OutfitsLocalizations_en_US.xml"}) {
      pugi::xml_document document;
      document.load_file((AssetsFolder() / "texts" / file).c_str());
      for (const pugi::xpath_node& text : document.select_nodes("//*[@ID]"))
        texts.insert(text.node().attribute("ID").value());
    }
  }

  bool Has(NameKind kind, const std::string& name) const {
    switch (kind) {
      case NameKind::Sprite:
        return sprites.contains(name);
      case NameKind::Sound:
        return sounds.contains(name);
      case NameKind::Text:
        return texts.contains(name);
      case NameKind::Template:
        return Assets::Has(name);
    }
    return false;
  }
};

const char* KindName(NameKind kind) {
  static constexpr const char* names[] = {"sprite", "sound", "template", "text"};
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

// Follows the words of a place, "Bow: BowString.muzzle", through the file's text: each is a key after the
// last one.
std::string Locate(const ReadContext& context) {
  const fs::path file = FileOf(context.file);
  std::ifstream in(file);
  std::ostringstream content;
  content << in.rdbuf();
  const std::string text = content.str();
  std::size_t at = 0;
  std::string place = context.place;
  std::replace_if(
      place.begin(), place.end(), [](char each) { return each == ':' || each == '.'; }, ' ');
  std::istringstream words(place);
  for (std::string word; words >> word;) {
    const std::size_t found = text.find('"' + word + '"', at);
    if (found != std::string::npos) at = found;
  }
  long line = 1 + std::count(text.begin(), text.begin() + static_cast<long>(at), '\n');
  if (file.extension() == ".csv")
    line += std::atoi(context.place.substr(context.place.find(' ') + 1).c_str());
  return fmt::format("{}:{}", fs::relative(file, AssetsFolder().parent_path()).string(), line);
}

// Scenes and levels are templates that nobody names.
int CheckFolder(const char* folder, std::vector<std::unique_ptr<Template>>& read) {
  int count = 0;
  for (const fs::path& file : Files(AssetsFolder() / folder, ".json")) {
    ++count;
    if (const auto text = ReadJsonFile(file))
      read.push_back(
          std::make_unique<Template>(fs::relative(file, AssetsFolder()), *text, &Assets::Template));
  }
  return count;
}

void CheckPicturesInTexts() {
  for (const fs::path& file : Files(AssetsFolder() / "texts", ".xml")) {
    pugi::xml_document document;
    document.load_file(file.c_str());
    for (const pugi::xpath_node& text : document.select_nodes("//*[@ID]"))
      for (const TaggedCharacter& each : ReadTags(text.node().text().get(), true))
        if (!each.sprite.empty() && !Sprites::Exists(each.sprite))
          Log::Error("{}: {}: there is no sprite \"{}\"", file.filename().string(),
                     text.node().attribute("ID").value(), each.sprite);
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
  const std::string name = file.filename().string();
  for (const auto& [id, blanks] : english)
    if (!own.contains(id))
      Log::Error("{}: the text \"{}\" is missing", name, id);
    else if (own.at(id) != blanks)
      Log::Error("{}: {}: has room for {} numbers, but for {} in English", name, id, own.at(id), blanks);
  for (const auto& [id, blanks] : own)
    if (!english.contains(id)) Log::Error("{}: {}: there is no such text in English", name, id);
}

void CheckLanguages() {
  for (const std::string table : {"Localization_", "OutfitsLocalizations_"}) {
    const auto english = Blanks(AssetsFolder() / "texts" / (table + "en_US.xml"));
    for (const fs::path& file : Files(AssetsFolder() / "texts", ".xml"))
      if (file.filename().string().starts_with(table)) CompareTexts(file, english, Blanks(file));
  }
}

// A template that is based on another kind of enemy keeps that one's component, and would fight as two.
void CheckEnemies(const std::vector<const Template*>& templates) {
  for (const Template* each : templates)
    for (const Enemy* enemy : each->Prototype().GetAllInChildren<Enemy>(true))
      if (const auto all = enemy->Object().GetAll<Enemy>(); all.size() > 1 && all[0] == enemy)
        Log::Error("{}: {} is both {} and {}; null takes one away", each->Address(), enemy->Object().name,
                   all[0]->TypeOfThis().name, all[1]->TypeOfThis().name);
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
  if (!AreFiguresWhole(AllNames().sprites)) return 1;
  onNameRead = CheckName;
  ReadContext::locate = Locate;
  const auto templates = Assets::Addresses();
  std::set<std::string> told;  // many templates may share one figure
  for (const std::string& address : templates)
    if (const Template* read = Assets::Template(address))
      for (const std::string& missing : MissingInFigures(read->Prototype()))
        if (told.insert(missing).second) Log::Error("{}: {}", address, missing);
  std::vector<std::unique_ptr<Template>> read;
  const int scenes = CheckFolder("scenes", read), levels = CheckFolder("levels", read);
  CheckTables();
  CheckNamesInCode();
  CheckPicturesInTexts();
  CheckLanguages();
  std::vector<const Template*> all;
  for (const auto& each : read) all.push_back(each.get());
  for (const std::string& address : templates)
    if (const Template* each = Assets::Template(address)) all.push_back(each);
  CheckTextsFit(all);
  CheckContours(all);
  CheckEnemies(all);
  CheckRigs(all, AllNames().sprites);
  std::cout << fmt::format("checked {} templates, {} scenes, {} levels: {} problems\n", templates.size(),
                           scenes, levels, Log::ErrorCount());
  return Log::ErrorCount() > 0;
}
