// The panel after the postman's death: another life for a video, or defeat.
#include <cmath>

#include "engine/time/clock.h"
#include "game/play/display/level_ui.h"
#include "game/play/display/pause_menu_controller.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/results/end_game_panel.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

namespace {

constexpr double defeatDelay = 3;
constexpr double lastHope = 10;  // seconds in which the last shot may still bring something down

// Also while the level is being left through the menu.
bool IsPaused() {
  const PauseMenuController* pause = PauseMenuController::Instance();
  return pause && pause->isPaused;
}

// Another life without a shot is none, unless the last one has won the level.
bool IsWorthALife() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const LevelProgression* level = LevelProgression::Instance();
  return !player || !player->loadout->HasShotEverything() || (level && level->levelEnded);
}

}  // namespace

void EndGamePanel::WatchForDeath() {
  const PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance();
  if (hasCompleted || !holder || !holder->CanShowRevivePanel()) return;
  hasCompleted = true;
  const LevelProgression* level = LevelProgression::Instance();
  if (hasShownReviveOption || (level && level->IsBossStage()))
    Invoke(&EndGamePanel::Defeated, defeatDelay);
  else
    Start(ShowRevivePanel(defeatDelay));
}

// Without a shot nobody can win any more, and where no enemy reaches him he could not even lose.
void EndGamePanel::WatchForLastShot() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  const LevelProgression* level = LevelProgression::Instance();
  const bool isHopeless = player && !player->isDead && player->loadout->HasShotEverything() && level &&
                          !level->stageEnded && level->switchingStage == 0 && !IsPaused();
  emptyHanded = isHopeless ? emptyHanded + Time::Delta() : 0;
  if (emptyHanded > lastHope && !wasShown) Defeated();
}

bool EndGamePanel::CallContinueOptions(int type) {
  if (type != 1 || hasShownReviveOption) return false;
  Start(ShowRevivePanel(0));
  return true;
}

Routine EndGamePanel::ShowRevivePanel(double delay) {
  co_await Seconds(delay * 0.8);
  if (isLoadingScene) co_return;
  co_await Until([] { return !IsPaused(); });
  if (UIManager* screen = UIManager::Instance()) screen->DisableUI(delay * 0.21);
  co_await Seconds(delay * 0.2);
  if (hasShownReviveOption || wasShown) co_return;
  if (!IsWorthALife()) {
    Defeated();
    co_return;
  }
  hasShownReviveOption = true;
  if (SoundManager* sounds = SoundManager::Instance()) sounds->PlayLoseSound();
  stillness = Time::Stop();
  AnalyticsEventsManager::RevivePanelShown();
  revivePanel->OpenPopup();
  if (LevelUI* display = LevelUI::Instance()) display->HideLevelUI();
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
  if (LevelUI* display = LevelUI::Instance()) display->ShowLevelUI();
  PlayerDynamicHolder::Instance()->RespawnPlayer(false);
  Invoke(&EndGamePanel::ResetLose, 1);
}

void EndGamePanel::ResetLose() {
  hasCompleted = false;
  if (LevelProgression* level = LevelProgression::Instance()) level->AreCurrentStageEnemiesDead(true);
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
  ShowLevelCompletedPanel(false, 0);
}

void EndGamePanel::Defeated() {
  if (IsPaused()) return Invoke(&EndGamePanel::Defeated, 0.1);
  if (SoundManager* sounds = SoundManager::Instance()) sounds->PlayLoseSound();
  ShowLevelCompletedPanel(false, 0);
}

// --- The lost level

void EndGamePanel::PayConsolation() {
  const LevelProgression* level = LevelProgression::Instance();
  const LoseReward& reward = PlayerProgress::Instance()->rewardsManager.loseLevelReward;
  const auto stages = level ? static_cast<float>(level->_stages.size()) : 0;
  const float passed = stages > 0 ? static_cast<float>(level->stageIndex) / stages : 0;
  const float share = reward.LoseCoef * (passed * static_cast<float>(Reward().GoldReward));
  Pay(reward.Const + static_cast<int>(std::floor(share)), 0);
}

Routine EndGamePanel::ShowDefeat() {
  Count(goldRewardAmount, 0, finalGoldValue, 1);
  co_await Seconds(1.5);
  TellOfMoney(true, false);
  Start(AnimateButtons());
}

}  // namespace quill
