#include "game/core/coroutines_manager.h"

#include "engine/assets/scenes.h"
#include "engine/object/world.h"
#include "engine/ui/button.h"
#include "game/core/delays.h"

namespace quill {

COMPONENT(CoroutinesManager);

namespace {

Ref<CoroutinesManager> instance;

}  // namespace

CoroutinesManager* CoroutinesManager::Instance() { return instance.Get(); }

void CoroutinesManager::OnCreate() {
  if (instance) {
    Object().Destroy();
    return;
  }
  instance = this;
  World::KeepAcrossScenes(Object());
  Scenes::Loaded().Add(this, [this](const std::string&) { StopRoutines(); });
}

void CoroutinesManager::ReactivateButton(Button& button, double seconds, bool inRealTime) {
  if (!instance) return;
  button.SetInteractable(false);
  Delays::Invoke(
      *instance, seconds,
      [held = Ref(button)] {
        if (held) held->SetInteractable(true);
      },
      inRealTime);
}

void CoroutinesManager::InvokeRealTime(std::function<void()> action, double seconds) {
  if (instance) Delays::Invoke(*instance, seconds, std::move(action), true);
}

}  // namespace quill
