// Attached to objects that are moved while a level is being designed.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ObjectScripts final : public Component {
 public:
  Vec2 Position, DeltaPosition;

  void OnCreate() override;
  void ResetPosition();  // applies `DeltaPosition` and resets it to zero
};

}  // namespace quill
