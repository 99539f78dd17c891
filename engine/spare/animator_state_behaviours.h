// Components that change an animator's parameters, or raise events, when it enters or leaves states.
#pragma once

#include <string>
#include <vector>

#include "engine/anim/state_behaviour.h"
#include "engine/data/names.h"
#include "engine/object/event.h"

namespace quill {

namespace set_animator_value {
NAMED_ENUM(TransitionToTypes, State, StateMachine)
NAMED_ENUM(TransitionStates, Enter, Exit)
NAMED_ENUM(ParamTypes, Integer, Boolean)
NAMED_ENUM(SetTypes, Set, Increment, Decrement, Random)
}  // namespace set_animator_value

// Changes parameters when a state or a group of states is entered or left.
class SetAnimatorValue final : public StateBehaviour {
 public:
  using TransitionToTypes = set_animator_value::TransitionToTypes;
  using TransitionStates = set_animator_value::TransitionStates;
  using ParamTypes = set_animator_value::ParamTypes;
  using SetTypes = set_animator_value::SetTypes;

  struct ParamInfo {
    static void Describe(Type<ParamInfo>& type);
    void SetValue(Animator& animator);

    TransitionStates TransitionState = TransitionStates::Enter;
    std::string ParamString;
    ParamTypes ParamType = ParamTypes::Integer;
    SetTypes SetType = SetTypes::Set;
    int Value1 = 0;  // value to set, or minimum for Random
    int Value2 = 0;  // maximum for Random
    bool BooleanValue = false;

   private:
    int NewIntValue(int current);
    int UniqueRandomInt(int min, int max);
    int _prevValue = 0;
  };

  static void Describe(Type<SetAnimatorValue>& type);
  void OnStateEnter(Animator& animator) override;
  void OnStateExit(Animator& animator) override;
  void OnGroupEnter(Animator& animator) override;
  void OnGroupExit(Animator& animator) override;

  TransitionToTypes TransitionToType = TransitionToTypes::State;
  std::vector<ParamInfo> ParamInfos;

 private:
  void ApplyOnTransition(Animator& animator, TransitionToTypes to, TransitionStates when);
};

// Raises events when a state or a group of states is entered or left.
class OnAnimatorStateEvents final : public StateBehaviour {
 public:
  Event<> OnEnterState, OnExitState, OnEnterStateMachine, OnExitStateMachine;

  void OnStateEnter(Animator&) override { OnEnterState.Raise(); }
  void OnStateExit(Animator&) override { OnExitState.Raise(); }
  void OnGroupEnter(Animator&) override { OnEnterStateMachine.Raise(); }
  void OnGroupExit(Animator&) override { OnExitStateMachine.Raise(); }
};

// Like OnAnimatorStateEvents, but OnExitStateMachine also passes the length of the current clip in seconds.
class OnAnimatorStateAnimationFinishedEvent final : public StateBehaviour {
 public:
  Event<> OnEnterState, OnExitState, OnEnterStateMachine;
  Event<double> OnExitStateMachine;

  void OnStateEnter(Animator&) override { OnEnterState.Raise(); }
  void OnStateExit(Animator&) override { OnExitState.Raise(); }
  void OnGroupEnter(Animator&) override { OnEnterStateMachine.Raise(); }
  void OnGroupExit(Animator& animator) override { OnExitStateMachine.Raise(animator.ClipLength()); }
};

}  // namespace quill
