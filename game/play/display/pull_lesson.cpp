#include "game/play/display/pull_lesson.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/profile/progress/played.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(PullLesson);

namespace {

bool IsTeaching() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  return Played::Now().IsFirstLesson() && progress && !progress->TutorialPassed();
}

// A new weapon may pull in its own way.
bool HasHand() { return IsTeaching() || Played::Now().TriedWeapon(); }

}  // namespace

void PullLesson::Describe(Type<PullLesson>& type) {
  type.Fields<&PullLesson::tutorialHand, &PullLesson::tapHand, &PullLesson::tutorialSign>();
}

void PullLesson::OnStart() { LevelProgression::OnceInitialized(*this, &PullLesson::Init); }

void PullLesson::Init() {
  tutorialSign->SetActive(IsTeaching());
  if (IsTeaching()) {
    PlayerProgress::Instance()->SaveTotalPlayTime(5);  // the story before the level
    Invoke(&PullLesson::CheckFPSAndSendEvent, 1);
  }
  LevelEvents::inPosition.Add(this, &PullLesson::Offer);
  LevelEvents::pulled.Add(this, [this](bool isFarEnough) { ShowHand(!isFarEnough); });
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile*) { hasShot = true; });
  LevelEvents::tapTaught.Add(this, [this](bool isAwaited) { tapHand->SetActive(isAwaited); });
  LevelEvents::respawnPlayer.Add(this, [this] { showTutorialHandOnSecondStageTimer = 0; });
  LevelEvents::stagePassed.Add(this, [this] {
    if (IsTeaching()) hasShot = false;
    tutorialSign->SetActive(false);
  });
}

void PullLesson::OnFrame() {
  deltaTime += (Time::RealDelta() - deltaTime) * 0.1;
  OfferHandOnSecondStage();
}

void PullLesson::Offer() {
  if (std::exchange(wasOffered, true) || !HasHand()) return;
  UIEffects::PanelOpenTransition(*tutorialHand);
  if (IsTeaching()) AnalyticsEventsManager::TutorialStarted();
}

void PullLesson::ShowHand(bool show) {
  if (!show)
    tutorialHand->SetActive(false);
  else if (HasHand() && !hasShot && !tutorialHand->ActiveSelf())
    UIEffects::PanelOpenTransition(*tutorialHand);
}

// Once, for whoever doesn't touch the screen at all there.
void PullLesson::OfferHandOnSecondStage() {
  constexpr double delay = 7;
  const LevelProgression* level = LevelProgression::Instance();
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || player->loadout->HasShotEverything()) return;
  if (!IsTeaching() || !level || level->stageIndex != 1 || level->gameEnded ||
      showTutorialHandOnSecondStageTimer >= delay || level->GetAliveEnemies().empty())
    return;
  if (Input::PointerDown()) showTutorialHandOnSecondStageTimer = 0;
  showTutorialHandOnSecondStageTimer += Time::Delta();
  if (showTutorialHandOnSecondStageTimer >= delay) UIEffects::PanelOpenTransition(*tutorialHand);
}

void PullLesson::CheckFPSAndSendEvent() {
  using Events = AnalyticsEventsManager;
  constexpr std::array events{Events::TutorialFPS0,  Events::TutorialFPS10, Events::TutorialFPS20,
                              Events::TutorialFPS30, Events::TutorialFPS40, Events::TutorialFPS50,
                              Events::TutorialFPS60};
  events[deltaTime > 0 ? std::min<std::size_t>(static_cast<std::size_t>(0.1 / deltaTime), 6) : 6]();
}

}  // namespace quill
