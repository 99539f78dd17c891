// Makes an anchor of a ball: it flies with its shaft behind it, and holds for a while where it comes down.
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
  double rotationSpeed = 540;  // degrees a second
  double holdTime = 5;         // seconds
  bool hasCollided = false;
};

}  // namespace quill
