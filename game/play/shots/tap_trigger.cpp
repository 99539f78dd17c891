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
  type.Fields<&TapTrigger::patience, &TapTrigger::timeToActivate>();
}

void TapTrigger::OnEnable() {
  hold = awaited.Acquire();
  listensFrom = Time::Now() + afterStart;
  if (patience > 0) Invoke(&TapTrigger::LoseHold, patience);
  owesLesson = PlayedLevel::Current().TriedWeapon() && taughtIn != LevelProgression::Instance();
  LevelEvents::stagePassed.Add(this, &TapTrigger::StayBehind);
}

// In the next stage, a touch should aim a new shot.
void TapTrigger::StayBehind() {
  LoseHold();
  SetEnabled(false);
}

void TapTrigger::OnLateFrame() {
  timeAlive += Time::Delta();
  if (Time::IsStopped()) listensFrom = Time::Now() + afterPause;
  if (owesLesson && timeAlive > timeToActivate) Teach();
  if (isTapped || owesLesson || !IsTapped()) return;
  isTapped = true;
  if (standstill) LevelEvents::tapTaught.Raise(false);
  standstill.Release();
  LoseHold();
  tapped.Raise();
}

bool TapTrigger::IsTapped() const {
  return (standstill || Time::Now() > listensFrom) && Input::PointerDownInScene();
}

void TapTrigger::Teach() {
  owesLesson = false;
  taughtIn = LevelProgression::Instance();
  standstill = Time::Stop();
  LevelEvents::tapTaught.Raise(true);
}

}  // namespace quill
