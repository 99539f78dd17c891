// Hand an object's touches, or its end, to a listener elsewhere.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class Collision2DEvent final : public Component {
 public:
  Event<const Contact&> Collided;
  Event<const Trigger&> TriggerEnter;

  void OnContact(const Contact& contact) override { Collided.Raise(contact); }
  void OnTrigger(const Trigger& trigger) override { TriggerEnter.Raise(trigger); }
};

class OnDestroyCallback final : public Component {
 public:
  Event<OnDestroyCallback*> Destroyed;
  void OnDestroy() override { Destroyed.Raise(this); }
};

class OnDisableCallback final : public Component {
 public:
  Event<OnDisableCallback*> Disabled;
  void OnDisable() override { Disabled.Raise(this); }
};

}  // namespace quill
