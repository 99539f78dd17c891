// The game's texts in the player's language. Each text has an id and an English default, which is shown when
// the language's table lacks the id.
#pragma once

#include <map>
#include <string>

#include "engine/data/names.h"
#include "engine/ui/label.h"
#include "game/profile/save/storage.h"

namespace quill {

// The enumerators' names are the language ids in the save file and in the names of the text tables.
NAMED_ENUM(LanguageCode, en_US, ar_AA, bg_BG, de_DE, es_ES, fi_FI, fr_FR, it_IT, ja_JP, ko_KR, nl_NL, fa_FA,
           pt_PT, ru_RU, tr_TR, uk_UA, zh_CN)

class Localizations {
 public:
  struct OutfitLocalization {
    std::string Name;
    std::string Description;
  };

  static constexpr Storage::Text chosenLanguage{"LangID"};  // missing until the player chooses a language
  static inline std::string LanguageID = "en_US";
  static inline quill::LanguageCode LanguageCode = quill::LanguageCode::en_US;

  static void Init();             // loads the chosen language, else the device's
  static void SetLanguageCode();  // selects the language without loading its texts
  static void ProcessTranslationLoad(quill::LanguageCode languageCode);

  static std::string GetTranslation(std::string_view id, std::string_view defaultText);
  // Shows a text in a label, with `param` in place of each "{0}". `disableAutosize` keeps the font size
  // chosen for this text when the label's text changes later.
  static void GetTranslation(std::string_view id, std::string_view defaultValue, Label* text,
                             bool disableAutosize = true, bool isFontBlack = false,
                             std::string_view param = {});
  // Texts of a weapon, a piece of armor, a skill or a pet; null if the tables lack it.
  static const OutfitLocalization* GetOutfitTranslation(std::string_view id);

  static bool IsArabic();
  // The font for the language's script, used by all labels that don't name their own.
  static std::string_view GetFontName();
  static void SetSize(Label& text);  // keeps the font size that auto-size chose for the current text
  static void ApplyDefaultFont(Label& text, bool isBlack);  // Latin, for digits in every language

 private:
  static inline std::map<std::string, std::string, std::less<>> _translations;
  static inline std::map<std::string, OutfitLocalization, std::less<>> _outfitsTranslations;
};

}  // namespace quill
