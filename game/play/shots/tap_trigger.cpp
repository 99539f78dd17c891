#include "game/play/shots/tap_trigger.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played_level.h"

namespace quill {

COMPONENT(TapTrigger);

namespace {

// Seconds in which taps are ignored: right after the shot, and after a pause, where a double tap may have
// closed the menu.
constexpr double afterStart = 0.2, afterPause = 0.4;

}  // namespace

void TapTrigger::Describe(Type<TapTrigger>& type) {
  type.AddFields<&TapTrigger::patience, &TapTrigger::timeToActivate>();
}

void TapTrigger::OnEnable() {
  awaitingTap = tapsAwaited.Acquire();
  listensFrom = Time::Now() + afterStart;
  if (patience > 0) Invoke(&TapTrigger::StopAwaitingTap, patience);
  needsTutorial =
      PlayedLevel::Current().WeaponOnTrial() && levelOfTapTutorial != LevelProgression::Instance();
  LevelEvents::stagePassed.Add(this, &TapTrigger::IgnoreFurtherTaps);
}

// Called when the stage is passed: in the next stage, touches aim new shots.
void TapTrigger::IgnoreFurtherTaps() {
  StopAwaitingTap();
  SetEnabled(false);
}

void TapTrigger::OnLateFrame() {
  timeAlive += Time::Delta();
  if (Time::IsStopped()) listensFrom = Time::Now() + afterPause;
  if (needsTutorial && timeAlive > timeToActivate) StartTutorial();
  if (wasTapped || needsTutorial || !IsPlayerTapping()) return;
  wasTapped = true;
  if (timeStop) LevelEvents::tapTaught.Raise(false);
  timeStop.Release();
  StopAwaitingTap();
  tapped.Raise();
}

bool TapTrigger::IsPlayerTapping() const {
  return (timeStop || Time::Now() > listensFrom) && Input::PointerDownInScene();
}

void TapTrigger::StartTutorial() {
  needsTutorial = false;
  levelOfTapTutorial = LevelProgression::Instance();
  timeStop = Time::Stop();
  LevelEvents::tapTaught.Raise(true);
}

}  // namespace quill
