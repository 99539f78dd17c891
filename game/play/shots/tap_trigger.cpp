#include "game/play/shots/tap_trigger.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(TapTrigger);

namespace {

constexpr double earliest = 0.2;  // seconds: no tap is meant for a shot that has just left

}  // namespace

void TapTrigger::Describe(Type<TapTrigger>& type) { type.Field("patience", &TapTrigger::patience); }

void TapTrigger::OnEnable() {
  hold = awaited.Take();
  if (patience > 0) Invoke(&TapTrigger::LoseHold, patience);
}

void TapTrigger::OnLateFrame() {
  timeAlive += Time::Delta();
  if (isTapped || timeAlive <= earliest || Time::Delta() == 0 || !Input::PointerDown() ||
      Input::IsOverInterface(Input::Touches().front().finger))
    return;
  isTapped = true;
  LoseHold();
  tapped.Raise();
}

}  // namespace quill
