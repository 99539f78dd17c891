// The end of a chain: as long as it swings fast, it hits like a shot.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class WreckingBall final : public Component {
 public:
  static void Describe(Type<WreckingBall>&) {}

  void OnPhysicsStep() override;
};

}  // namespace quill
