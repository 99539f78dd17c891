#include "game/ui/panels/speech.h"

#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(Speech);

void Speech::Say(std::string_view textId, std::string_view defaultText, std::string_view param) {
  UIEffects::PanelOpenTransition(Object());
  Localizations::GetTranslation(textId, defaultText, GetInChildren<Label>(), false, false, param);
  CancelInvoke(&Speech::End);
  Invoke(&Speech::End, time);
}

void Speech::End() { UIEffects::PanelCloseTransition(Object()); }

}  // namespace quill
