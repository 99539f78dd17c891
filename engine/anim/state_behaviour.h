// Acts when states of the animator on its object begin and end.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Animator;

class StateBehaviour : public Component {
 public:
  static void Describe(Type<StateBehaviour>& type);

  virtual void OnStateEnter(Animator&) {}
  virtual void OnStateExit(Animator&) {}
  virtual void OnGroupEnter(Animator&) {}
  virtual void OnGroupExit(Animator&) {}

  // "Trick.One" names a state, "Trick" the group of all whose names begin so. Empty: every one.
  std::string state;
};

}  // namespace quill
