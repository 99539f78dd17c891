// The end of a chain: as long as it swings fast, it hits like a shot.
#pragma once

#include "engine/object/component.h"

namespace quill {

class WreckingBall final : public Component {
 public:
  void OnPhysicsStep() override;
};

}  // namespace quill
