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
#include "tools/check/report.h"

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
          ReportError(file, text.node().attribute("ID").value(),
                      fmt::format("there is no sprite \"{}\"", each.sprite));
  }
}

std::map<std::string, long> CountPlaceholders(const fs::path& file) {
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
      ReportError(file, "", fmt::format("the text \"{}\" is missing", id));
    else if (own.at(id) != blanks)
      ReportError(file, id, fmt::format("has {} placeholders, but {} in English", own.at(id), blanks));
  for (const auto& [id, blanks] : own)
    if (!english.contains(id)) ReportError(file, "", fmt::format("there is no text \"{}\" in English", id));
}

void CheckFontFiles() {
  const fs::path list = AssetsFolder() / "fonts/fonts.json";
  const Json table = ReadJsonFile(list).value_or(Json::object());
  for (const auto& [name, files] : table.items())
    for (const auto& [key, value] : files.items())
      if (const std::string file = value.is_string() ? value.get<std::string>() : key;
          !fs::exists(BakedFolder() / "fonts" / file))
        ReportError(list, name, fmt::format("there is no file \"{}\"", file));
}

void CheckTranslationsMatchEnglish() {
  for (const std::string table : {"Localization_", "OutfitsLocalizations_"}) {
    const auto english = CountPlaceholders(AssetsFolder() / "texts" / (table + "en_US.xml"));
    for (const fs::path& file : FilesIn(AssetsFolder() / "texts", ".xml"))
      if (file.filename().string().starts_with(table)) CompareTexts(file, english, CountPlaceholders(file));
  }
}

bool HasWords(const std::string& text) {
  const auto isLetter = [](const TaggedCharacter& each) {
    return each.code < 128 && std::isalpha(static_cast<int>(each.code));
  };
  const std::vector<TaggedCharacter> letters = ReadTags(text);
  return std::ranges::adjacent_find(letters, [&](const auto& one, const auto& next) {
           return isLetter(one) && isLetter(next);
         }) != letters.end();
}

constexpr Vec2 smallestScreen{2133, 1200};

// Templates never run, so nothing gives their outermost frames the size of the screen.
void FitUiToScreen(SceneObject& root) {
  for (UiFrame* each : root.GetAllInChildren<UiFrame>(true)) {
    const bool fills = each->Get<Canvas>() || each->GetAnchors().min != each->GetAnchors().max;
    if (!each->ParentFrame() && fills) each->SetSizeBeyondAnchors(smallestScreen);
  }
  for (IconRow* each : root.GetAllInChildren<IconRow>(true)) each->Arrange();
}

std::string PathOf(const SceneObject& object) {
  return object.Parent() ? PathOf(*object.Parent()) + "." + object.name : object.name;
}

// Lays out every translated text of the interface in every language, and reports those that are larger than
// their frame even at the smallest font size.
void CheckTextsFit(const std::vector<const Template*>& templates) {
  std::vector<std::pair<const Template*, TextTranslation*>> texts;
  for (const Template* each : templates) {
    const auto found = each->Prototype().GetAllInChildren<TextTranslation>(true);
    if (!found.empty()) FitUiToScreen(each->Prototype());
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
        ReportError(FileOf(*file), PathOf(text->Object()),
                    fmt::format("does not fit in {}: \"{}\"", language.name, shown));
    }
  }
}

// The components that a template's fields refer to. Copying the fields collects them, since every reference
// goes through FindCopy().
class References : public CopyContext {
 public:
  explicit References(const SceneObject& root) {
    for (const Component* each : root.GetAllInChildren<Component>(true)) {
      const TypeInfo& type = each->TypeOfThis();
      const std::unique_ptr<Component> copy(type.make());
      for (const FieldInfo& field : type.fields)
        field.copy(type.self(const_cast<Component*>(each)), type.self(copy.get()), *this);
    }
  }

  SceneObject* FindCopy(SceneObject* original) const override { return original; }
  Component* FindCopy(Component* original) const override {
    components.insert(original);
    return original;
  }
  bool Has(const Component* component) const { return components.contains(component); }

 private:
  mutable std::set<const Component*> components;
};

bool IsForDevelopers(const fs::path& file) {
  return file.parent_path().filename() == "devtools" || file.filename().string().starts_with("Gallery");
}

// Names of games and languages aren't translated.
bool MayStayUntranslated(std::string_view path) {
  return path.find(".QyxGames.") != path.npos || path.find(".LanguagesPanel.Choices.") != path.npos;
}

// Reports English words that have no translation. Labels that a component refers to are left out, since code
// fills them.
void CheckWordsAreTranslated(const std::vector<const Template*>& templates,
                             const std::set<std::string>& bases) {
  for (const Template* each : templates) {
    const fs::path file = FileOf(*each);
    if (bases.contains(each->Name()) || IsForDevelopers(file)) continue;  // bases aren't shown themselves
    const References references(each->Prototype());
    for (const Label* label : each->Prototype().GetAllInChildren<Label>(true)) {
      if (!HasWords(label->Text()) || label->Get<TextTranslation>() || references.Has(label)) continue;
      const std::string path = PathOf(label->Object());
      if (!MayStayUntranslated(path))
        ReportError(file, path, fmt::format("has no translation: \"{}\"", label->Text()));
    }
  }
}

}  // namespace

void CheckTexts(const std::vector<const Template*>& templates, const std::set<std::string>& bases) {
  CheckPicturesInTexts();
  CheckTranslationsMatchEnglish();
  CheckFontFiles();
  CheckWordsAreTranslated(templates, bases);
  CheckTextsFit(templates);
}

}  // namespace quill
