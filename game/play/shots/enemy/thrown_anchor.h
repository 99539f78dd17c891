// Turns a cannonball into an anchor, which flies with its shaft trailing and sticks in the ground for a
// while.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class ThrownAnchor final : public Component {
 public:
  static void Describe(Type<ThrownAnchor>& type);

  void OnStart() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;

 private:
  double rotationSpeed = 540;  // degrees per second
  double holdTime = 5;         // seconds that it sticks in the ground
  bool hasCollided = false;
};

}  // namespace quill
