// Turns a cannonball into an anchor: it flies shaft last, and stays stuck in the ground for a while.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class ThrownAnchor final : public Component {
 public:
  static void Describe(Type<ThrownAnchor>& type);

  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;

 private:
  double rotationSpeed = 540;  // degrees per second
  double holdTime = 5;         // seconds
  bool hasCollided = false;
};

}  // namespace quill
