// Walking and balance of figures that stand on a physics body.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/physics/body.h"

namespace quill::Balance {

struct Limits {
  double velocity = 4.5;  // vertical; a body that moves up or down faster is falling
  // Degrees. The body has toppled when its angle lies in between.
  double toppledFrom = 35, toppledTo = 325;
};

inline constexpr Limits defaultLimits;

inline bool HasToppled(const Body& stand, const Limits& limits = defaultLimits) {
  const double tilt = stand.Object().Angle();
  return std::abs(stand.Velocity().y) > limits.velocity ||
         (tilt > limits.toppledFrom && tilt < limits.toppledTo);
}

// Accelerates the body towards a speed (negative: left), limited to the force that legs can apply.
inline void Walk(Body& stand, double speed) {
  constexpr double push = 0.4;  // most that one physics step adds to the speed
  const double missing = speed - stand.Velocity().x;
  stand.AddImpulseAt({stand.Mass() * std::clamp(missing, -push, push), 0}, stand.Object().Position());
}

}  // namespace quill::Balance
