#include "game/core/click_sfx.h"

#include "game/core/sound_manager.h"

namespace quill {

COMPONENT(ClickSfx);

bool ClickSfx::OnPointerClick(const PointerEvent&) {
  SoundManager::PlayClick();
  return false;  // the button itself wants to hear it too
}

}  // namespace quill
