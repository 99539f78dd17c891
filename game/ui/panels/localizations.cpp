#include "game/ui/panels/localizations.h"

#include <pugixml.hpp>
#include <stdexcept>

#include "engine/assets/folders.h"
#include "engine/device/device.h"
#include "game/profile/save/storage.h"

namespace quill {

namespace {

constexpr double blackOutline = 0.1;  // in em, like the default of `Label`

std::string FillPlaceholder(std::string text, std::string_view param) {
  constexpr std::string_view mark = "{0}";
  for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at + param.size()))
    text.replace(at, mark.size(), param);
  return text;
}

std::string InnerText(const pugi::xml_node& node) {
  std::string text;
  for (const pugi::xml_node& each : node.children())
    text += each.type() == pugi::node_element ? InnerText(each) : std::string(each.value());
  return text;
}

// Calls `read(id, element)` for each entry of a text table. Throws if the file can't be read.
template <class Function>
void ReadTable(const std::string& file, Function read) {
  pugi::xml_document document;
  const auto path = AssetsFolder() / "texts" / (file + ".xml");
  if (const auto result = document.load_file(path.c_str()); !result)
    throw std::runtime_error(path.string() + ": " + result.description());
  for (const pugi::xml_node& each : document.document_element().children()) {
    if (each.type() != pugi::node_element)
      throw std::runtime_error(path.string() + ": text between the entries");
    const std::string id = each.attribute("ID").value();
    if (!id.empty()) read(id, each);
  }
}

std::string RequiredText(const pugi::xml_node& entry, const char* name) {
  const pugi::xml_node found = entry.child(name);
  if (!found) throw std::runtime_error(std::string(entry.attribute("ID").value()) + " has no " + name);
  return InnerText(found);
}

}  // namespace

void Localizations::Init() {
  SetLanguageCode();
  ProcessTranslationLoad(LanguageCode);
}

void Localizations::SetLanguageCode() {
  const Device::Facts& device = Device::GetFacts();
  LanguageID = chosenLanguage.Exists() ? chosenLanguage.Get() : device.language + "_" + device.region;
  // Ignores the country: players in Austria and Switzerland read German, too.
  const std::string language = LanguageID.substr(0, LanguageID.find('_')) + "_";
  LanguageCode = quill::LanguageCode::en_US;
  for (const EnumName& each : NamesOf(LanguageCode))
    if (each.name.starts_with(language)) LanguageCode = static_cast<quill::LanguageCode>(each.value);
}

void Localizations::ProcessTranslationLoad(quill::LanguageCode languageCode) {
  _translations.clear();
  _outfitsTranslations.clear();
  LanguageID = ToString(languageCode);
  LanguageCode = languageCode;
  SetTextLanguage(LanguageID);
  Label::SetDefaultFont(std::string(GetFontName()));
  try {
    ReadTable("Localization_" + LanguageID, [](const std::string& id, const pugi::xml_node& entry) {
      _translations[id] = InnerText(entry);
    });
    ReadTable("OutfitsLocalizations_" + LanguageID, [](const std::string& id, const pugi::xml_node& entry) {
      _outfitsTranslations[id] = {RequiredText(entry, "name"), RequiredText(entry, "description")};
    });
  } catch (const std::exception& error) {
    Log::Error("Switch to translation {} cause error", LanguageID);
    Log::Error("{}", error.what());
  }
}

std::string Localizations::GetTranslation(std::string_view id, std::string_view defaultText) {
  const auto found = _translations.find(id);
  return found == _translations.end() ? std::string(defaultText) : found->second;
}

void Localizations::GetTranslation(std::string_view id, std::string_view defaultValue, Label* text,
                                   bool disableAutosize, bool isFontBlack, std::string_view param) {
  if (!text) return;
  if (id.empty()) {
    text->SetText(std::string(defaultValue));
    return;
  }
  if (_translations.contains(id)) {
    if (isFontBlack) text->SetOutline(blackOutline);
    text->SetRightToLeft(IsArabic());
  }
  text->SetText(FillPlaceholder(GetTranslation(id, defaultValue), param));
  if (disableAutosize) SetSize(*text);
}

const Localizations::OutfitLocalization* Localizations::GetOutfitTranslation(std::string_view id) {
  const auto found = _outfitsTranslations.find(id);
  return found == _outfitsTranslations.end() ? nullptr : &found->second;
}

bool Localizations::IsArabic() {
  return LanguageCode == quill::LanguageCode::ar_AA || LanguageCode == quill::LanguageCode::fa_FA;
}

void Localizations::SetSize(Label& text) { text.FreezeSize(); }

void Localizations::ApplyDefaultFont(Label& text, bool isBlack) {
  text.SetFont("Latin");
  if (isBlack) text.SetOutline(blackOutline);
}

std::string_view Localizations::GetFontName() {
  using enum quill::LanguageCode;
  switch (LanguageCode) {
    case ar_AA:
    case fa_FA:
      return "Arabic";
    case bg_BG:
    case ru_RU:
    case uk_UA:
      return "Cyrillic";
    case ja_JP:
      return "Japanese";
    case ko_KR:
      return "Korean";
    case zh_CN:
      return "Chinese";
    default:
      return "Latin";
  }
}

}  // namespace quill
