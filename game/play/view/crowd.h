// Makes enemies that stand close together easier to tell apart: each gets a thin bright outline, and those
// behind are darkened.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Crowd final : public Component {
 public:
  static void Describe(Type<Crowd>&) {}

  void OnLateFrame() override;
};

}  // namespace quill
