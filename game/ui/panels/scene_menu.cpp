#include "game/ui/panels/scene_menu.h"

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas_group.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

namespace {
constexpr double fadeTime = 0.2;
}

void SceneMenu::Describe(Type<SceneMenu>& type) {
  type.AddFields<&SceneMenu::menuCanvas, &SceneMenu::menuToHide, &SceneMenu::menuEffects>();
}

SceneMenu* SceneMenu::Current() { return World::Find<SceneMenu>(); }

void SceneMenu::OnCreate() { hidden.Changed().Add(this, &SceneMenu::SetMenuFadedOut); }

ScopedHold SceneMenu::HideMenu(std::function<void()> onComplete) {
  ScopedHold hold = hidden.Acquire();
  if (onComplete && fade.Playing())
    waiting.push_back(std::move(onComplete));
  else if (onComplete)
    onComplete();
  return hold;
}

void SceneMenu::SetControlsEnabled(bool enabled) {
  areControlsEnabled = enabled;
  if (menuCanvas) menuCanvas->interactable = areControlsEnabled && !hidden && !fade.Playing();
}

// Blocks taps: a window that opened now would disappear with the scene.
void SceneMenu::StartLeavingScene() { inputBlock = UIManager::BlockInput(); }

void SceneMenu::LoadScene(Scene scene) {
  StartLeavingScene();
  ScenesLoader::LoadScene(scene, true);
}

void SceneMenu::SetMenuFadedOut(bool isHidden) {
  if (menuCanvas) menuCanvas->interactable = false;
  for (const Ref<SceneObject>& each : menuEffects)
    if (each) each->SetActive(!isHidden);
  OnMenuSwitched(!isHidden);

  if (opacity == 1) CollectParts();
  fade.Kill();
  fade = Tween::Value(this, opacity, isHidden ? 0 : 1, fadeTime, [this](double share) {
    opacity = share;
    for (const Part& each : parts)
      if (each.target) each.target->SetAlpha(static_cast<float>(each.alpha * share));
  });
  fade.InRealTime().Then([this] {
    if (menuCanvas) menuCanvas->interactable = areControlsEnabled && !hidden;
    for (const auto& each : std::exchange(waiting, {})) each();
  });
}

void SceneMenu::CollectParts() {
  parts.clear();
  const auto add = [this](Fadeable* target) { parts.push_back({target, target->Alpha()}); };
  if (menuCanvas) add(menuCanvas.Get());
  for (const Ref<SceneObject>& each : menuToHide) {
    if (!each) continue;
    if (CanvasGroup* group = each->Get<CanvasGroup>())
      add(group);
    else
      for (SpriteRenderer* sprite : each->GetAllInChildren<SpriteRenderer>(true)) add(sprite);
  }
}

}  // namespace quill
