// The head of a chain. While it moves fast, it does damage like a shot.
#pragma once

#include "engine/object/component.h"

namespace quill {

class WreckingBall final : public Component {
 public:
  void OnPhysicsStep() override;
};

}  // namespace quill
