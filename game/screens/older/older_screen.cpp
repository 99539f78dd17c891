#include "game/screens/older/older_screen.h"

#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_moves.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

namespace {
constexpr double leavingTime = 3.25;
}

void OlderScreen::OnStart() { FadeManager::FadeOutDelayed(*this, FadeManager::usualTime); }

void OlderScreen::LoadScene(Scene scene) {
  StartLeavingScene();
  if (PlayerController* player = PlayerDynamicHolder::Player()) player->moves->ExitAnimation();
  Start(&OlderScreen::Leave, scene);
}

Routine OlderScreen::Leave(Scene scene) {
  ScenesLoader::Preload(scene);
  co_await Seconds(leavingTime);
  ScenesLoader::LoadScene(scene, false);
}

}  // namespace quill
