#include "game/base/coroutines_manager.h"

#include "engine/assets/scenes.h"
#include "engine/object/world.h"
#include "engine/time/delays.h"
#include "engine/ui/button.h"
#include "engine/ui/frame.h"

namespace quill {

COMPONENT(CoroutinesManager);

void CoroutinesManager::OnCreate() {
  World::KeepAcrossScenes(Object());
  Scenes::Loaded().Add(this, [this](const std::string&) { StopRoutines(); });
}

void CoroutinesManager::ReactivateButton(Button& button, double seconds, bool inRealTime) {
  button.DisableFor(seconds, inRealTime);
}

void CoroutinesManager::InvokeRealTime(std::function<void()> action, double seconds) {
  if (Instance()) Delays::Invoke(*Instance(), seconds, std::move(action), true);
}

}  // namespace quill
