#include "game/ui/scenes/scene_opener.h"

#include "game/ui/scenes/fade_manager.h"

namespace quill {

COMPONENT(SceneOpener);

void SceneOpener::OnStart() { FadeManager::FadeOutDelayed(*this, FadeManager::usualTime); }

}  // namespace quill
