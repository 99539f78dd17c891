// Raises an event for every clip call of the form "Ev shot", so that the game needs no method for each.
#pragma once

#include <string>

#include "engine/anim/animator.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"

namespace quill {

class AnimatorEventsAdapter final : public Component {
 public:
  static void Describe(Type<AnimatorEventsAdapter>& type);

  Event<std::string> EventFired;

  // Clips call this method, as in "Ev attack".
  void Ev(std::string name) { EventFired.Raise(std::move(name)); }
};

// Starts a looped state at a random point, so that several figures don't move in sync.
class PlayRandomTime final : public Component {
 public:
  static void Describe(Type<PlayRandomTime>& type);

  void OnEnable() override;

 private:
  StateName _stateName;
};

}  // namespace quill
