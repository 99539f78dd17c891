// On an object that is moved while its level is laid out.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ObjectScripts final : public Component {
 public:
  Vec2 Position, DeltaPosition;

  void OnCreate() override;
  void ResetPosition();  // by as much as was asked for, once
};

}  // namespace quill
