#include "tools/check/text_fit.h"

#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/text_translation.h"

namespace quill {

namespace {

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
  return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}

}  // namespace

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
        Log::Error("{}: {}: \"{}\" in {} does not fit", file->Address(), PathOf(text->Object()), shown,
                   language.name);
    }
  }
}

}  // namespace quill
