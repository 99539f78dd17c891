// The earth of a stage reaches up to where its level puts the postman, and runs out in a slope before him.
#pragma once

#include "engine/data/polygon.h"
#include "engine/object/component.h"

namespace quill {

struct Stage;

class PostmansHill final : public Component {
 public:
  // The line over its back, from the view's left edge; nothing where he stands on the plain.
  static Polygon BackFor(const Stage& stage);

  void OnCreate() override;
};

}  // namespace quill
