// Ballistics: motion under constant acceleration, and the launch velocity that hits a target.
#pragma once

#include "engine/data/vec2.h"

namespace quill::Physics2D {

// `T` is a number or a `Vec2`.
template <class T>
T GetDisplacement(T v0, double t, T a) {
  return v0 * t + a * (t * t / 2);
}
template <class T>
T GetVelocity(T v0, double t, T a) {
  return v0 + a * t;
}

// The time needed to cover the displacement, or 0 if that is impossible.
double GetTime(double displacement, double v0, double a);

// The launch velocity that reaches the target after exactly `time` seconds.
Vec2 GetVelocity(Vec2 startPosition, Vec2 targetPosition, double time, Vec2 acceleration);
// Sets `velocity` so that a shot of speed `absoluteVelocity` reaches the target. Two arcs reach it:
// `minimizeTime` selects the flat one instead of the high one. If the target is out of range, returns false
// and sets `velocity` to a 45-degree launch toward the target.
bool TryGetVelocity(Vec2 startPosition, Vec2 targetPosition, double absoluteVelocity, Vec2 acceleration,
                    bool minimizeTime, Vec2& velocity);

// Where to aim at a target that moves at constant velocity. Not finite if the bullet is too slow to reach it.
Vec2 CalculateLeadTargetPoint(Vec2 shooter, double bulletSpeed, Vec2 target, Vec2 targetVelocity);

}  // namespace quill::Physics2D
