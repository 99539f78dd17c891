#include "game/core/scene_opener.h"

#include "game/core/fade_manager.h"

namespace quill {

COMPONENT(SceneOpener);

void SceneOpener::OnStart() { FadeManager::FadeOutDelayed(*this, FadeManager::usualTime); }

}  // namespace quill
