#include "game/core/click_sfx.h"

#include "game/core/sound_manager.h"

namespace quill {

COMPONENT(ClickSfx);

bool ClickSfx::OnPointerClick(const PointerEvent&) {
  if (SoundManager* sounds = SoundManager::Instance()) sounds->Play("ButtonClick");
  return false;  // the button itself wants to hear it too
}

}  // namespace quill
