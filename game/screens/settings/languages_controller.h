// The panel with the languages, each by its own name. Another one takes effect with the menu's next start,
// which follows at once; the panel is open then, as before.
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
  static bool TakeJustChanged();  // since it was last asked

  void OnStart() override;

 private:
  struct Choice {
    static void Describe(Type<Choice>& type);
    Ref<Button> button;
    LanguageCode language{};
  };

  Ref<Button> closeBtn;
  const Sprite* chosenSprite = nullptr;  // of the language in use
  std::vector<Choice> languages;
};

}  // namespace quill
