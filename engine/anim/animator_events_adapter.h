// Hands on the moments that a figure's clips name ("Ev shot"), so that nobody needs a method for each.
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

  void Ev(std::string name) { EventFired.Raise(std::move(name)); }
};

// Begins a looped state anywhere in it, so that several figures don't move in step.
class PlayRandomTime final : public Component {
 public:
  static void Describe(Type<PlayRandomTime>& type);

  void OnEnable() override;

 private:
  StateName _stateName;
};

}  // namespace quill
