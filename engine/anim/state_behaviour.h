// The base class of components that act when the animator on their object enters or leaves a state.
#pragma once

#include "engine/anim/animator.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class StateBehaviour : public Component {
 public:
  static void Describe(Type<StateBehaviour>& type);

  virtual void OnStateEnter(Animator&) {}
  virtual void OnStateExit(Animator&) {}
  virtual void OnGroupEnter(Animator&) {}
  virtual void OnGroupExit(Animator&) {}

  // "Trick.One" is a single state, "Trick" the group of all states whose names start with it. Empty: any
  // state.
  StateName state;
};

}  // namespace quill
