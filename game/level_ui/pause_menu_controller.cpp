#include "game/level_ui/pause_menu_controller.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/core/scenes_loader.h"
#include "game/core/sound_manager.h"
#include "game/core/ui_effects.h"
#include "game/level_ui/end_game_panel.h"
#include "game/level_ui/level_ui.h"
#include "game/levels/level_info.h"
#include "game/levels/level_loader.h"
#include "game/levels/level_progression.h"
#include "game/monetisation/ads_manager.h"
#include "game/persistence/player_progress.h"
#include "game/player/player_aim.h"
#include "game/player/player_dynamic_holder.h"
#include "game/services/analytics_events_manager.h"
#include "game/services/remote_data.h"

namespace quill {

COMPONENT(PauseMenuController);

namespace {

constexpr double buttonDelay = 0.05;
constexpr double halfAButton = 200;

}  // namespace

void PauseMenuController::Describe(Type<PauseMenuController>& type) {
  type.Field("pauseMenu", &PauseMenuController::pauseMenu);
  type.Field("pauseBtn", &PauseMenuController::pauseBtn);
  type.Field("musicBtn", &PauseMenuController::musicBtn);
  type.Field("soundBtn", &PauseMenuController::soundBtn);
  type.Field("mapBtn", &PauseMenuController::mapBtn);
  type.Field("restartBtn", &PauseMenuController::restartBtn);
  type.Field("resumeBtn", &PauseMenuController::resumeBtn);
}

bool PauseMenuController::IsOverPauseBtn() const {
  return pauseBtn && pauseBtn->State() != ButtonState::Normal && pauseBtn->State() != ButtonState::Disabled;
}

void PauseMenuController::OnStart() { LevelProgression::OnceInitialized(*this, &PauseMenuController::Init); }

void PauseMenuController::Init() {
  pauseBtn->clicked.Add(this, &PauseMenuController::Pause);
  resumeBtn->clicked.Add(this, &PauseMenuController::UnPause);
  mapBtn->clicked.Add(this, [this] { Leave(&LevelLoader::BackToLevelMap); });
  restartBtn->clicked.Add(this, [this] { Leave(&LevelLoader::RestartLevel); });

  // There is no way back from the first level yet; the others take the map's room.
  if (!PlayerProgress::Instance()->TutorialPassed())
    for (const Ref<Button>& each : {restartBtn, resumeBtn})
      each->Object().SetLocalPosition(each->Object().LocalPosition() - Vec2{halfAButton, 0});

  SoundManager* sounds = SoundManager::Instance();
  if (!sounds) return;
  musicBtn->SetOn(sounds->canPlayMusic);
  soundBtn->SetOn(sounds->canPlaySoundFX);
  musicBtn->changed.Add(this, [sounds](bool on) {
    SoundManager::PlayClick();
    on ? sounds->PlayMusic() : sounds->StopMusic();
  });
  // Its click is heard only when it switches the sounds on.
  soundBtn->changed.Add(this, [sounds](bool on) {
    on ? sounds->PlaySoundFX() : sounds->StopSoundFX();
    SoundManager::PlayClick();
  });
}

void PauseMenuController::Pause() {
  const EndGamePanel* panel = EndGamePanel::Instance();
  if (isPaused || (panel && panel->wasShown)) return;
  isPaused = true;
  SoundManager::PlayClick();
  if (RemoteData::BannerAdConfig && RemoteData::BannerAdConfig->IsEnabled)
    AdsManager::BannerAdActivator().Activate(*this);
  AnalyticsEventsManager::PausePressed();
  if (LevelUI* display = LevelUI::Instance()) display->HideLevelUI();
  if (PlayerController* player = PlayerDynamicHolder::Player()) player->aim->ResetShooting();
  Time::SetScale(0);
  pause.Raise();
  for (const Ref<Button>& each : {mapBtn, restartBtn, resumeBtn}) each->Object().SetActive(false);
  pauseMenu->SetActive(true);
  Start(ShowButtons());
}

Routine PauseMenuController::ShowButtons() {
  const bool hasMap = PlayerProgress::Instance()->TutorialPassed();
  for (const Ref<Button>& each : {mapBtn, restartBtn, resumeBtn}) {
    if (each == mapBtn && !hasMap) continue;
    UIEffects::PanelOpenTransition(each->Object(), 1, 0, {}, {}, true);
    co_await RealSeconds(buttonDelay);
  }
}

void PauseMenuController::UnPause() {
  if (!std::exchange(isPaused, false)) return;
  AdsManager::BannerAdActivator().TryDeactivate(*this);
  SoundManager::PlayClick();
  pauseMenu->SetActive(false);
  Time::SetScale(1);
  unpause.Raise();
  if (LevelUI* display = LevelUI::Instance()) display->ShowLevelUI();
}

void PauseMenuController::Leave(void (LevelLoader::*way)()) {
  SoundManager::PlayClick();
  if (LevelUI* display = LevelUI::Instance()) display->DeactivateButtons();
  for (const Ref<Button>& each : {mapBtn, restartBtn, resumeBtn}) each->SetInteractable(false);
  Time::SetScale(1);
  (LevelLoader::Instance()->*way)();
}

void PauseMenuController::OnDestroy() {
  Singleton::OnDestroy();
  AdsManager::BannerAdActivator().TryDeactivate(*this);
}

// Two fingers are for play, never for menus.
void PauseMenuController::OnFrame() {
  const bool plays = Time::Scale() > 0;
  if (plays == LevelInfo::MultitouchEnabled || (!plays && LevelInfo::StopMultitouchDisabling)) return;
  LevelInfo::MultitouchEnabled = plays;
  Input::SetMultitouch(plays);
}

}  // namespace quill
