// The panel with all languages, each by its own name. Choosing another one reloads the menu, which then opens
// this panel again.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "game/ui/panels/localizations.h"

namespace quill {

class LanguagesController final : public Component {
 public:
  static void Describe(Type<LanguagesController>& type);

  static void SetLanguage(LanguageCode code);
  static bool TakeLanguageChange();  // whether the language has changed since the last call

  void OnStart() override;

 private:
  struct Choice {
    static void Describe(Type<Choice>& type);
    Ref<Button> button;
    LanguageCode language{};
  };

  Ref<Button> closeBtn;
  const Sprite* chosenSprite = nullptr;  // marks the current language's button
  std::vector<Choice> languages;
};

}  // namespace quill
