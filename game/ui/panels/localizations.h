// What the game says, in the player's language. Every text has an id and a default in English, which stands
// wherever a table lacks the id.
#pragma once

#include <map>
#include <string>

#include "engine/data/names.h"
#include "engine/ui/label.h"
#include "game/profile/save/storage.h"

namespace quill {

// A member's name is the language's id: in the save, and in the names of its tables.
NAMED_ENUM(LanguageCode, en_US, ar_AA, bg_BG, de_DE, es_ES, fi_FI, fr_FR, it_IT, ja_JP, ko_KR, nl_NL, fa_FA,
           pt_PT, ru_RU, tr_TR, uk_UA, zh_CN)

class Localizations {
 public:
  struct OutfitLocalization {
    std::string Name;
    std::string Description;
  };

  static constexpr Storage::Text chosenLanguage{"LangID"};  // by the player, if he has
  static inline std::string LanguageID = "en_US";
  static inline quill::LanguageCode LanguageCode = quill::LanguageCode::en_US;

  static void Init();             // the saved language, else the device's
  static void SetLanguageCode();  // chooses it without reading its tables
  static void ProcessTranslationLoad(quill::LanguageCode languageCode);

  static std::string GetTranslation(std::string_view id, std::string_view defaultText);
  // Fills a label. A "{0}" becomes the parameter.
  static void GetTranslation(std::string_view id, std::string_view defaultValue, Label* text,
                             bool disableAutosize = true, bool isFontBlack = false,
                             std::string_view param = {});
  // Of a weapon, a piece of armour, a skill or a pet; nothing when the tables lack it.
  static const OutfitLocalization* GetOutfitTranslation(std::string_view id);

  static bool IsArabic();
  static std::string_view
  GetFontName();  // the typeface for the language's script; all labels without one of their own use it
  static void SetSize(Label& text);                         // keeps the size that the present text gets
  static void ApplyDefaultFont(Label& text, bool isBlack);  // for digits, whatever the language

 private:
  static inline std::map<std::string, std::string, std::less<>> _translations;
  static inline std::map<std::string, OutfitLocalization, std::less<>> _outfitsTranslations;
};

}  // namespace quill
