// When somebody who stands on something loses his balance.
#pragma once

#include <cmath>

#include "engine/physics/body.h"

namespace quill::Balance {

inline constexpr double velocityLimit = 4.5;                      // up or down
inline constexpr double minLevelLimit = 35, maxLevelLimit = 325;  // degrees between which he tilts too far

inline bool IsUpset(const Body& stand) {
  const double tilt = stand.Object().Angle();
  return std::abs(stand.Velocity().y) > velocityLimit || (tilt > minLevelLimit && tilt < maxLevelLimit);
}

}  // namespace quill::Balance
