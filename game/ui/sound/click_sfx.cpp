#include "game/ui/sound/click_sfx.h"

#include "engine/ui/button.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ClickSfx);

bool ClickSfx::OnPointerClick(const PointerEvent&) {
  const Button* button = Get<Button>();
  if (!button || button->IsInteractable()) SoundManager::PlayClick();
  return false;  // so that the Button receives the click, too
}

}  // namespace quill
