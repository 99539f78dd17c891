#include "game/play/shots/tap_trigger.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/played.h"

namespace quill {

COMPONENT(TapTrigger);

namespace {

constexpr double earliest = 0.2;  // seconds: no tap is meant for a shot that has just left

}  // namespace

void TapTrigger::Describe(Type<TapTrigger>& type) {
  type.Fields<&TapTrigger::patience, &TapTrigger::timeToActivate>();
}

void TapTrigger::OnEnable() {
  hold = awaited.Take();
  if (patience > 0) Invoke(&TapTrigger::LoseHold, patience);
  owesLesson = Played::Now().TriedWeapon() && taughtIn != LevelProgression::Instance();
  LevelEvents::stagePassed.Add(this, &TapTrigger::StayBehind);
}

// In the next stage the first pull is meant for a new shot.
void TapTrigger::StayBehind() {
  LoseHold();
  SetEnabled(false);
}

void TapTrigger::OnLateFrame() {
  timeAlive += Time::Delta();
  if (owesLesson && timeAlive > timeToActivate) Teach();
  if (isTapped || owesLesson || !IsTapped()) return;
  isTapped = true;
  if (standstill) LevelEvents::tapTaught.Raise(false);
  standstill.Release();
  LoseHold();
  tapped.Raise();
}

// A tap that ends a pause is not meant for the shot.
bool TapTrigger::IsTapped() const {
  return timeAlive > earliest && (standstill || !Time::IsStopped()) && Input::PointerDownInScene();
}

void TapTrigger::Teach() {
  owesLesson = false;
  taughtIn = LevelProgression::Instance();
  standstill = Time::Stop();
  LevelEvents::tapTaught.Raise(true);
}

}  // namespace quill
