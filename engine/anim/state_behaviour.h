// Acts when states of the animator on its object begin and end.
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

  // "Trick.One" names a state, "Trick" the group of all whose names begin so. Empty: every one.
  StateName state;
};

}  // namespace quill
