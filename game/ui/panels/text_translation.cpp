#include "game/ui/panels/text_translation.h"

#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(TextTranslation);

void TextTranslation::Describe(Type<TextTranslation>& type) {
  type.AddFields<&TextTranslation::TextID, &TextTranslation::OutfitID, &TextTranslation::TextLabel,
                 &TextTranslation::isFontBlack, &TextTranslation::disableAutoSize,
                 &TextTranslation::resizeNextFrame, &TextTranslation::isOutfitName,
                 &TextTranslation::isOutfitDesc>();
}

void TextTranslation::OnEnable() {
  if (!TextLabel) TextLabel = Get<Label>();
  if (!TextLabel) return;
  if (isOutfitName || isOutfitDesc)
    ShowItemText();
  else
    Localizations::GetTranslation(TextID, TextLabel->Text(), TextLabel.Get(),
                                  disableAutoSize || resizeNextFrame, isFontBlack);
  if (resizeNextFrame) Start(&TextTranslation::ResizeNextFrame);
}

void TextTranslation::ShowItemText() {
  const auto* outfit = Localizations::GetOutfitTranslation(OutfitID);
  if (!outfit) {
    Log::Error("There is no text for the item {}", OutfitID);
    return;
  }
  TextLabel->SetRightToLeft(Localizations::IsArabic());
  TextLabel->SetText(isOutfitName ? outfit->Name : outfit->Description);
}

Routine TextTranslation::ResizeNextFrame() {
  co_await NextFrame();
  if (TextLabel) Localizations::SetSize(*TextLabel);
}

}  // namespace quill
