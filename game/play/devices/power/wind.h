// Air that streams along its source's up axis, strongest where it comes from.
#pragma once

#include <cmath>

#include "engine/object/scene_object.h"

namespace quill {

struct Wind {
  // What it adds to a speed in each step: always, right at its source, and how fast that wanes.
  double Const = 0.25, K1 = 0.8, K2 = 0.12;

  Vec2 WindAt(Vec2 position, const SceneObject& source) const {
    return source.Up() * (Const + K1 * std::exp(-K2 * Distance(position, source.Position())));
  }
};

}  // namespace quill
