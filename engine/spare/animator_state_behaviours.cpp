#include "engine/spare/animator_state_behaviours.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(SetAnimatorValue);
COMPONENT(OnAnimatorStateEvents);
COMPONENT(OnAnimatorStateAnimationFinishedEvent);

void SetAnimatorValue::ParamInfo::Describe(Type<ParamInfo>& type) {
  type.AddFields<&ParamInfo::TransitionState, &ParamInfo::ParamString, &ParamInfo::ParamType,
                 &ParamInfo::SetType, &ParamInfo::Value1, &ParamInfo::Value2, &ParamInfo::BooleanValue>();
}

void SetAnimatorValue::ParamInfo::SetValue(Animator& animator) {
  if (ParamType == ParamTypes::Boolean)
    animator.SetBool(ParamString, BooleanValue);
  else
    animator.SetInteger(ParamString, NewIntValue(animator.GetInteger(ParamString)));
}

int SetAnimatorValue::ParamInfo::NewIntValue(int current) {
  switch (SetType) {
    case SetTypes::Set:
      return Value1;
    case SetTypes::Increment:
      return current + 1;
    case SetTypes::Decrement:
      return current - 1;
    case SetTypes::Random:
      return UniqueRandomInt(Value1, Value2);
  }
  return current;
}

// Never returns the same value twice in a row, unless the range has only one.
int SetAnimatorValue::ParamInfo::UniqueRandomInt(int min, int max) {
  if (max <= min) return _prevValue = min;
  const int last = _prevValue;
  do _prevValue = Random::Range(min, max + 1);
  while (_prevValue == last);
  return _prevValue;
}

void SetAnimatorValue::Describe(Type<SetAnimatorValue>& type) {
  type.InheritFrom<StateBehaviour>();
  type.AddFields<&SetAnimatorValue::TransitionToType, &SetAnimatorValue::ParamInfos>();
}

void SetAnimatorValue::ApplyOnTransition(Animator& animator, TransitionToTypes to, TransitionStates when) {
  if (to != TransitionToType) return;
  for (ParamInfo& each : ParamInfos)
    if (each.TransitionState == when) each.SetValue(animator);
}

void SetAnimatorValue::OnStateEnter(Animator& animator) {
  ApplyOnTransition(animator, TransitionToTypes::State, TransitionStates::Enter);
}
void SetAnimatorValue::OnStateExit(Animator& animator) {
  ApplyOnTransition(animator, TransitionToTypes::State, TransitionStates::Exit);
}
void SetAnimatorValue::OnGroupEnter(Animator& animator) {
  ApplyOnTransition(animator, TransitionToTypes::StateMachine, TransitionStates::Enter);
}
void SetAnimatorValue::OnGroupExit(Animator& animator) {
  ApplyOnTransition(animator, TransitionToTypes::StateMachine, TransitionStates::Exit);
}

}  // namespace quill
