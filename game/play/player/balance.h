// How whoever has a body below his feet walks, and when he loses his balance.
#pragma once

#include <algorithm>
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

// Brings him up to this speed, below zero to the left. He pushes with his feet, and no harder than legs can.
inline void Walk(Body& stand, double speed) {
  constexpr double push = 0.4;  // units a second that a physics step can add
  const double missing = speed - stand.Velocity().x;
  stand.AddImpulseAt({stand.Mass() * std::clamp(missing, -push, push), 0}, stand.Object().Position());
}

}  // namespace quill::Balance
