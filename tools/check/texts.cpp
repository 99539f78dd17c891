#include "tools/check/texts.h"

#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "engine/assets/folders.h"
#include "engine/render/sprite.h"
#include "engine/text/tagged_text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/text_translation.h"
#include "tools/check/tell.h"

namespace quill {

namespace {

namespace fs = std::filesystem;

void CheckPicturesInTexts() {
  for (const fs::path& file : FilesIn(AssetsFolder() / "texts", ".xml")) {
    pugi::xml_document document;
    document.load_file(file.c_str());
    for (const pugi::xpath_node& text : document.select_nodes("//*[@ID]"))
      for (const TaggedCharacter& each : ReadTags(text.node().text().get()))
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
    for (const fs::path& file : FilesIn(AssetsFolder() / "texts", ".xml"))
      if (file.filename().string().starts_with(table)) CompareTexts(file, english, Blanks(file));
  }
}

constexpr Vec2 smallestScreen{2133, 1200};

// What never runs has no screen to fill.
void GiveSize(SceneObject& root) {
  for (UiFrame* each : root.GetAllInChildren<UiFrame>(true)) {
    const bool fills = each->Get<Canvas>() || each->GetAnchors().min != each->GetAnchors().max;
    if (!each->ParentFrame() && fills) each->SetSizeDifference(smallestScreen);
  }
  for (IconRow* each : root.GetAllInChildren<IconRow>(true)) each->Arrange();
}

std::string PathOf(const SceneObject& object) {
  return object.Parent() ? PathOf(*object.Parent()) + "." + object.name : object.name;
}

// Sets every translated text of the interface in every language, and tells which ones are larger than their
// frame even at the smallest size.
void CheckTextsFit(const std::vector<const Template*>& templates) {
  std::vector<std::pair<const Template*, TextTranslation*>> texts;
  for (const Template* each : templates) {
    const auto found = each->Prototype().GetAllInChildren<TextTranslation>(true);
    if (!found.empty()) GiveSize(each->Prototype());
    for (TextTranslation* text : found) texts.emplace_back(each, text);
  }
  for (const EnumName& language : NamesOf(LanguageCode::en_US)) {
    Localizations::ProcessTranslationLoad(static_cast<LanguageCode>(language.value));
    for (const auto& [file, text] : texts) {
      Label* label = text->TextLabel ? text->TextLabel.Get() : text->Get<Label>();
      const std::string shown = Localizations::GetTranslation(text->TextID, "");
      if (!label || shown.empty()) continue;
      label->SetText(shown);
      if (!label->Fits())
        Tell(FileOf(*file), PathOf(text->Object()),
             fmt::format("does not fit in {}: \"{}\"", language.name, shown));
    }
  }
}

}  // namespace

void CheckTexts(const std::vector<const Template*>& templates) {
  CheckPicturesInTexts();
  CheckLanguages();
  CheckFontFiles();
  CheckTextsFit(templates);
}

}  // namespace quill
