#include "game/play/display/pull_lesson.h"

#include <utility>

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(PullLesson);

namespace {

// The hand appears in the first level, and when a weapon is tried out, because it may need a different pull.
bool HasHand() { return PullLesson::IsTeaching() || PlayedLevel::Current().WeaponOnTrial(); }

}  // namespace

void PullLesson::Describe(Type<PullLesson>& type) {
  type.AddFields<&PullLesson::tutorialHand, &PullLesson::tapHand, &PullLesson::tutorialSign>();
}

bool PullLesson::IsTeaching() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  return PlayedLevel::Current().IsTutorialLevel() && progress && !progress->TutorialPassed();
}

void PullLesson::OnStart() { LevelProgression::OnceInitialized(*this, &PullLesson::Init); }

void PullLesson::Init() {
  tutorialSign->SetActive(IsTeaching());
  if (IsTeaching()) PlayerProgress::Instance()->SaveTotalPlayTime(5);  // the opening story took five seconds
  LevelEvents::inPosition.Add(this, &PullLesson::ShowHandOnce);
  LevelEvents::pulled.Add(this, [this](bool isFarEnough) { ShowHand(!isFarEnough); });
  LevelEvents::shotFired.Add(this, [this](Weapon*, Projectile*) { hasShot = true; });
  LevelEvents::tapTaught.Add(this, [this](bool isAwaited) { tapHand->SetActive(isAwaited); });
  LevelEvents::respawnPlayer.Add(this, [this] { showTutorialHandOnSecondStageTimer = 0; });
  LevelEvents::stagePassed.Add(this, [this] {
    if (IsTeaching()) hasShot = false;
    tutorialSign->SetActive(false);
  });
}

void PullLesson::ShowHandOnce() {
  if (std::exchange(wasHandShown, true) || !HasHand()) return;
  UIEffects::PanelOpenTransition(*tutorialHand);
}

void PullLesson::ShowHand(bool show) {
  if (!show)
    tutorialHand->SetActive(false);
  else if (HasHand() && !hasShot && !tutorialHand->ActiveSelf())
    UIEffects::PanelOpenTransition(*tutorialHand);
}

// On the second stage, shows the hand again if the player doesn't touch the screen for a while.
void PullLesson::OnFrame() {
  constexpr double delay = 7;
  const LevelProgression* level = LevelProgression::Instance();
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (!player || player->loadout->IsOutOfAmmo()) return;
  if (!IsTeaching() || !level || level->stageIndex != 1 || level->gameEnded ||
      showTutorialHandOnSecondStageTimer >= delay || level->GetAliveEnemies().empty())
    return;
  if (Input::PointerDown()) showTutorialHandOnSecondStageTimer = 0;
  showTutorialHandOnSecondStageTimer += Time::Delta();
  if (showTutorialHandOnSecondStageTimer >= delay) UIEffects::PanelOpenTransition(*tutorialHand);
}

}  // namespace quill
