#include "game/ui/sound/click_sfx.h"

#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ClickSfx);

bool ClickSfx::OnPointerClick(const PointerEvent&) {
  SoundManager::PlayClick();
  return false;  // the button itself wants to hear it too
}

}  // namespace quill
