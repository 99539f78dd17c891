// How a part comes off: a door, a barrel, a fan's blade. On its own, it is a body that flies on as it moved,
// may tumble and trail smoke, and crumbles after a while.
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
  // For parts without a body of their own.
  double mass = 4, gravityScale = 3.6, drag = 0.1;

  Vec2 push;        // on top of how it moved
  double spin = 0;  // degrees a second
  std::optional<ScorchType> scorch;
  bool crumbles = true;  // else the caller ends it

  Body& Release(SceneObject& part) const;
};

}  // namespace quill
