#include "game/ui/panels/pop_up.h"

#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/base/open_scene.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/panels/scene_menu.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PopUp);

namespace {

constexpr double overlayFade = 0.2;
constexpr float overAnother = 0.92f;  // opacity of the overlay if it has to hide another open popup

std::vector<Ref<PopUp>> opened;

}  // namespace

void PopUp::Describe(Type<PopUp>& type) {
  type.AddChildReference<&PopUp::overlay>("Dimming");
  type.AddChildReference<&PopUp::background>("Panel");
  type.AddOptionalChildReferences<&PopUp::closeBtn>();
  type.AddFields<&PopUp::hidesMenu>();
}

PopUp* PopUp::Topmost() {
  std::erase_if(opened, [](const Ref<PopUp>& each) { return !each || !each->isOpen; });
  return opened.empty() ? nullptr : opened.back().Get();
}

bool PopUp::IsNothingOpen() {
  const SceneMenu* scene = SceneMenu::Current();
  return !Topmost() && (!scene || (scene->IsMenuShown() && !scene->IsLeavingScene()));
}

bool PopUp::WouldInterruptFight() { return ScenesLoader::IsInLevel() && IsNothingOpen(); }

void PopUp::OnCreate() {
  if (closeBtn) closeBtn->clicked.Add(this, [this] { ClosePopup(); });
  if (overlay) overlayAlpha = overlay->Get<Image>()->color.a;
  if (background) scale = background->LocalScale();
}

void PopUp::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  hiddenAd = AdsManager::MrecAdHider().Acquire();
  if (SceneMenu* scene = hidesMenu ? SceneMenu::Current() : nullptr) menu = scene->HideMenu();
  Opening.Raise();
  const PopUp* below = Topmost();
  overlay->Get<Image>()->SetAlpha(below && below != this && !below->isClosing ? overAnother : overlayAlpha);
  overlay->Object().SetActive(true);
  FadeOverlay(0, 1, independentUpdate, {});
  UIEffects::PanelOpenTransition(
      *background,
      {.onComplete = std::move(onComplete), .oldScale = scale, .independentUpdate = independentUpdate});
  SoundManager::PlayOnce("Pop_up"_sound);
  UIManager::DisableUI();  // ignores taps that were meant for the screen behind the popup
  isOpen = true;
  isClosing = false;  // the popup may be reopened during its closing animation
  std::erase(opened, Ref<PopUp>(this));
  opened.push_back(this);
}

void PopUp::ClosePopup(bool independentUpdate, std::function<void()> onComplete) {
  hiddenAd.Release();
  menu.Release();
  if (std::exchange(isClosing, true)) return;
  Closing.Raise();
  UIManager::DisableUI();
  FadeOverlay(1, 0, independentUpdate, [this] {
    overlay->Object().SetActive(false);
    isOpen = isClosing = false;
  });
  UIEffects::PanelCloseTransition(
      *background,
      {.onComplete = std::move(onComplete), .oldScale = scale, .independentUpdate = independentUpdate});
}

void PopUp::FadeOverlay(float from, float to, bool independentUpdate, std::function<void()> atEnd) {
  fade.Kill();
  overlay->SetAlpha(from);
  fade = Tween::Fade(*overlay, to, overlayFade);
  fade.TiedTo(Object()).Then(std::move(atEnd));
  if (independentUpdate) fade.InRealTime();
}

}  // namespace quill
