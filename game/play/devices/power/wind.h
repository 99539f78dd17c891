// Wind along the up axis of its source. It gets weaker with the distance.
#pragma once

#include <cmath>

#include "engine/object/scene_object.h"

namespace quill {

struct Wind {
  // Speed added per physics step: `Const` everywhere, and `K1` at the source, which decays exponentially with
  // the distance at the rate `K2`.
  double Const = 0.25, K1 = 0.8, K2 = 0.12;

  Vec2 WindAt(Vec2 position, const SceneObject& source) const {
    return source.Up() * (Const + K1 * std::exp(-K2 * Distance(position, source.Position())));
  }
};

}  // namespace quill
