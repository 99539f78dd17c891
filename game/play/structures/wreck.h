// Releases a part, such as a door, a barrel or a fan's blade, as a body of its own. It keeps its current
// motion, can spin and trail smoke, and crumbles after a while.
//
//   Wreck{.spin = 540, .scorch = ScorchType::Random}.Release(part);
#pragma once

#include <optional>

#include "engine/data/vec2.h"
#include "game/play/effects/scorch_type.h"

namespace quill {

class Body;
class SceneObject;

struct Wreck {
  // Only used for parts without a body.
  double mass = 4, gravityScale = 3.6, drag = 0.1;

  Vec2 push;        // added to its current velocity
  double spin = 0;  // degrees per second
  std::optional<ScorchType> scorch;
  bool crumbles = true;  // if false, the caller must destroy the part

  Body& Release(SceneObject& part) const;
};

}  // namespace quill
