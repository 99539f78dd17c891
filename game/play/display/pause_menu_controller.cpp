#include "game/play/display/pause_menu_controller.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/render/sprite.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_progression.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PauseMenuController);

namespace {

constexpr double buttonDelay = 0.05;
constexpr double halfAButton = 143;
constexpr double preparation = 2;  // seconds until the menu's sprites are loaded; the level's own come first

}  // namespace

void PauseMenuController::Describe(Type<PauseMenuController>& type) {
  type.AddFields<&PauseMenuController::pauseMenu, &PauseMenuController::pauseBtn,
                 &PauseMenuController::musicBtn, &PauseMenuController::soundBtn, &PauseMenuController::mapBtn,
                 &PauseMenuController::shopBtn, &PauseMenuController::restartBtn,
                 &PauseMenuController::resumeBtn, &PauseMenuController::watchAdBtn>();
}

bool PauseMenuController::IsOverPauseBtn() const {
  return pauseBtn && pauseBtn->State() != ButtonState::Normal && pauseBtn->State() != ButtonState::Disabled;
}

void PauseMenuController::OnStart() { LevelProgression::OnceInitialized(*this, &PauseMenuController::Init); }

void PauseMenuController::Init() {
  isReady = true;
  Invoke(&PauseMenuController::PreloadMenu, preparation);
  pauseBtn->clicked.Add(this, [this] {
    Pause();
    if (isPaused) pause.Raise();
  });
  resumeBtn->clicked.Add(this, &PauseMenuController::UnPause);
  mapBtn->clicked.Add(this, [this] { LeaveTo(Scene::LevelMap); });
  shopBtn->clicked.Add(this, [this] { LeaveTo(Scene::Shop); });
  restartBtn->clicked.Add(this, [this] { LeaveTo(Scene::Level); });

  // The first level has no map button, so the others move into its place.
  if (!PlayerProgress::Instance()->TutorialPassed())
    for (const Ref<Button>& each : {restartBtn, resumeBtn})
      each->Object().SetLocalPosition(each->Object().LocalPosition() - Vec2{halfAButton, 0});

  SoundManager* sounds = SoundManager::Instance();
  if (!sounds) return;
  musicBtn->SetOn(sounds->canPlayMusic);
  soundBtn->SetOn(sounds->canPlaySoundFX);
  musicBtn->changed.Add(this, [sounds](bool on) { on ? sounds->PlayMusic() : sounds->StopMusic(); });
  soundBtn->changed.Add(this, [sounds](bool on) {
    on ? sounds->PlaySoundFX() : sounds->StopSoundFX();
    if (on) SoundManager::PlayClick();
  });
}

// Preloads the menu's sprites. Other popups and the results screen use them, too.
void PauseMenuController::PreloadMenu() { Sprites::Preload(*pauseMenu); }

void PauseMenuController::Pause() {
  if (isPaused || LevelProgression::Instance()->gameEnded) return;
  isPaused = true;
  const bool hasBanner = RemoteData::BannerAdConfig && RemoteData::BannerAdConfig->IsEnabled;
  if (hasBanner) banner = AdsManager::BannerAdActivator().Acquire();
  watchAdBtn->SetActive(!hasBanner && PlayerProgress::Instance()->TutorialPassed());
  LevelUI::HideLevelUI();
  UIManager::DisableUI();  // a finger that is still aiming must not press a button
  timeStop = Time::Stop();
  for (const Ref<Button>& each : {mapBtn, shopBtn, restartBtn, resumeBtn}) each->Object().SetActive(false);
  pauseMenu->SetActive(true);
  Start(ShowButtons());
}

Routine PauseMenuController::ShowButtons() {
  const bool hasMap = PlayerProgress::Instance()->TutorialPassed();
  for (const Ref<Button>& each :
       {PlayedLevel::Current().IsTrial() ? shopBtn : mapBtn, restartBtn, resumeBtn}) {
    if (each == mapBtn && !hasMap) continue;
    UIEffects::PanelOpenTransition(each->Object(), {.independentUpdate = true});
    co_await RealSeconds(buttonDelay);
  }
}

void PauseMenuController::UnPause() {
  if (!std::exchange(isPaused, false)) return;
  banner.Release();
  pauseMenu->SetActive(false);
  timeStop.Release();
  unpause.Raise();
  LevelUI::ShowLevelUI();
}

void PauseMenuController::LeaveTo(Scene scene) {
  if (LevelUI* display = LevelUI::Instance()) display->DeactivateButtons();
  pauseMenu->Get<CanvasGroup>()->interactable = false;
  timeStop.Release();
  ScenesLoader::LoadScene(scene, true);
}

// Pauses when the game loses focus, so that the postman isn't attacked meanwhile.
void PauseMenuController::OnFocus(bool hasFocus) {
  if (!hasFocus && isReady && pauseBtn->IsInteractable()) Pause();
}

// Multitouch is only enabled during play, not in menus.
void PauseMenuController::OnFrame() {
  const LevelUI* display = LevelUI::Instance();
  Input::SetMultitouch(!Time::IsStopped() && (!display || display->IsMenuShown()));
}

}  // namespace quill
