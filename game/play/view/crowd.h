// Keeps enemies apart for the eye where they stand close together: a thin line of light runs round each, and
// whoever stands behind lies in the others' shade.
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
