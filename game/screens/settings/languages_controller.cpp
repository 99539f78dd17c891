#include "game/screens/settings/languages_controller.h"

#include <utility>

#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/save/storage.h"
#include "game/screens/settings/settings_controller.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(LanguagesController);

namespace {
bool hasLanguageChanged = false;
}

void LanguagesController::Choice::Describe(Type<Choice>& type) {
  type.AddFields<&Choice::button, &Choice::language>();
}

void LanguagesController::Describe(Type<LanguagesController>& type) {
  type.AddFields<&LanguagesController::closeBtn, &LanguagesController::chosenSprite,
                 &LanguagesController::languages>();
}

void LanguagesController::OnStart() {
  for (const Choice& each : languages) {
    if (each.language == Localizations::LanguageCode) {
      each.button->Get<Image>()->sprite = chosenSprite;
      each.button->Object().Find("Mark")->SetActive(true);
    }
    each.button->clicked.Add(this, [language = each.language] { SetLanguage(language); });
  }
  closeBtn->clicked.Add(this, [this] { SettingsController::Instance()->ReturnFrom(Object()); });
}

void LanguagesController::SetLanguage(LanguageCode code) {
  if (code == Localizations::LanguageCode) return;
  Localizations::chosenLanguage = std::string(ToString(code));
  Storage::ForceSave();
  Localizations::Init();
  hasLanguageChanged = true;
  ScenesLoader::RestartScene(false);
}

bool LanguagesController::TakeLanguageChange() { return std::exchange(hasLanguageChanged, false); }

}  // namespace quill
