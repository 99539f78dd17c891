// Raises the ground of a stage to the postman's feet (`Stage::playerStand`), with a slope in front of him.
// Also keeps the ground from covering the next stage's pits and pools.
#pragma once

#include "engine/data/polygon.h"
#include "engine/object/component.h"

namespace quill {

struct Stage;

class PostmansHill final : public Component {
 public:
  // The hill's outline from the left edge of the view to the foot of the slope. Empty if the postman stands
  // at the default height.
  static Polygon HillOutline(const Stage& stage);

  void OnCreate() override;
};

}  // namespace quill
