// The panel after the postman's death: another life for a video, or defeat.
#include "engine/time/clock.h"
#include "game/play/course/level_course.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_progression.h"
#include "game/play/results/end_game_panel.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

void EndGamePanel::ShowRevivePanel() {
  SoundManager::PlayLoseSound();
  stillness = Time::Stop();
  revivePanel->OpenPopup();
  LevelUI::HideLevelUI();
}

void EndGamePanel::TakeAnotherLife() {
  if (!revivePanel->isOpen || wasShown) return;  // declined meanwhile
  revivePanel->ClosePopup();
  revivedPopup->OpenPopup();
}

void EndGamePanel::GiveUp() {
  if (revivePanel->isOpen && !wasShown) GameOver();
}

// However the popup was closed: game time must not stand still for ever.
void EndGamePanel::Revive() {
  stillness.Release();
  LevelUI::ShowLevelUI();
  LevelCourse::Instance()->Revive();
}

void EndGamePanel::DontRevive() {
  dontReviveBtn->SetInteractable(false);
  reviveBtn->SetInteractable(false);  // no video for nothing
  AnalyticsEventsManager::ReviveNo();
  GameOver();
}

void EndGamePanel::GameOver() {
  stillness.Release();
  revivePanel->ClosePopup();
  LevelProgression::Instance()->Lose(Defeat::Death);
}

void EndGamePanel::Defeated(Defeat why, const LevelResult& consolation) {
  if (!revivePanel->isOpen) SoundManager::PlayLoseSound();  // the offer has played it already
  noShotsLeft->SetActive(why == Defeat::NoShots);
  ShowLevelCompletedPanel(false, consolation);
}

Routine EndGamePanel::ShowDefeat() {
  Count(goldRewardAmount, 0, finalGoldValue, 1);
  co_await Seconds(1.5);
  TellOfMoney(true, false);
  Start(AnimateButtons());
}

}  // namespace quill
