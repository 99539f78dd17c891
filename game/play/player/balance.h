// When somebody who stands on something loses his balance.
#pragma once

#include <cmath>

#include "engine/physics/body.h"

namespace quill::Balance {

struct Limits {
  double velocity = 4.5;                 // up or down
  double minLevel = 35, maxLevel = 325;  // degrees between which he tilts too far
};

inline constexpr Limits usual;

inline bool IsUpset(const Body& stand, const Limits& limits = usual) {
  const double tilt = stand.Object().Angle();
  return std::abs(stand.Velocity().y) > limits.velocity || (tilt > limits.minLevel && tilt < limits.maxLevel);
}

}  // namespace quill::Balance
