// Motion under a constant pull: how far, how fast, and how to hit something with it.
#pragma once

#include "engine/data/vec2.h"

namespace quill::Physics2D {

// For numbers and for Vec2.
template <class T>
T GetDisplacement(T v0, double t, T a) {
  return v0 * t + a * (t * t / 2);
}
template <class T>
T GetVelocity(T v0, double t, T a) {
  return v0 + a * t;
}

// The time to cover a way; 0 when it never will.
double GetTime(double displacement, double v0, double a);

// The launch that arrives after so much time.
Vec2 GetVelocity(Vec2 startPosition, Vec2 targetPosition, double time, Vec2 acceleration);
// The launch of a given speed that arrives: the flat one, or the lob. Out of reach: false, and 45 degrees
// towards the target.
bool TryGetVelocity(Vec2 startPosition, Vec2 targetPosition, double absoluteVelocity, Vec2 acceleration,
                    bool minimizeTime, Vec2& velocity);

// Where to aim at something that moves evenly. Not finite when the bullet can't catch it.
Vec2 CalculateLeadTargetPoint(Vec2 shooter, double bulletSpeed, Vec2 target, Vec2 targetVelocity);

}  // namespace quill::Physics2D
