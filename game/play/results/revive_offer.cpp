#include "game/play/results/revive_offer.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/frame.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/video_button.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ReviveOffer);

void ReviveOffer::Describe(Type<ReviveOffer>& type) {
  type.AddChildReferences<&ReviveOffer::revivePanel, &ReviveOffer::reviveBtn, &ReviveOffer::dontReviveBtn,
                          &ReviveOffer::revivedPopup>();
}

void ReviveOffer::OnStart() {
  LevelEvents::reviveOffered.Add(this, &ReviveOffer::ShowRevivePanel);
  reviveBtn->clicked.Add(this, [] { AnalyticsEventsManager::ReviveAdsYes(); });
  reviveBtn->watched.Add(this, &ReviveOffer::ShowRevivedPopup);
  reviveBtn->stoppedEarly.Add(this, &ReviveOffer::GameOver);
  dontReviveBtn->clicked.Add(this, &ReviveOffer::DeclineRevive);
  revivedPopup->Closing.Add(this, &ReviveOffer::Revive);
}

bool ReviveOffer::IsOpen() const { return revivePanel->isOpen; }

void ReviveOffer::ShowRevivePanel() {
  SoundManager::PlayLoseSound();
  timeStop = Time::Stop();
  revivePanel->OpenPopup();
  LevelUI::HideLevelUI();
}

void ReviveOffer::ShowRevivedPopup() {
  revivePanel->ClosePopup();
  revivedPopup->OpenPopup();
}

// Called whichever way the popup is closed: otherwise, game time would stay stopped.
void ReviveOffer::Revive() {
  timeStop.Release();
  LevelUI::ShowLevelUI();
  PlayerDynamicHolder::Instance()->RespawnPlayer(false);
}

void ReviveOffer::DeclineRevive() {
  AnalyticsEventsManager::ReviveNo();
  GameOver();
}

void ReviveOffer::GameOver() {
  timeStop.Release();
  revivePanel->ClosePopup();
  LevelProgression::Instance()->Lose(Defeat::Death);
}

}  // namespace quill
