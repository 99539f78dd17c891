#include "game/base/physics2d.h"

#include "engine/data/math.h"

namespace quill::Physics2D {

double GetTime(double displacement, double v0, double a) {
  const auto times = Math::SolveQuadraticEquation({a, 2 * v0, -2 * displacement});
  if (!times) return 0;
  const double sooner = std::min(times->x, times->y), later = std::max(times->x, times->y);
  return std::max(sooner < 0 ? later : sooner, 0.0);
}

Vec2 GetVelocity(Vec2 startPosition, Vec2 targetPosition, double time, Vec2 acceleration) {
  return (targetPosition - startPosition) / time - acceleration * (time / 2);
}

bool TryGetVelocity(Vec2 startPosition, Vec2 targetPosition, double absoluteVelocity, Vec2 acceleration,
                    bool minimizeTime, Vec2& velocity) {
  const Vec2 offset = targetPosition - startPosition;
  // For a given speed, the squared flight time solves a quadratic equation.
  const auto squares = Math::SolveQuadraticEquation(
      {-acceleration.LengthSquared(), 4 * (absoluteVelocity * absoluteVelocity + Dot(offset, acceleration)),
       -4 * offset.LengthSquared()});
  const double shorter = squares ? std::min(squares->x, squares->y) : 0;
  const double longer = squares ? std::max(squares->x, squares->y) : 0;
  if (longer <= 0) {
    const double part = absoluteVelocity / std::numbers::sqrt2;
    velocity = {offset.x >= 0 ? part : -part, part};
    return false;
  }
  const double square = minimizeTime && shorter > 0 ? shorter : longer;
  velocity = GetVelocity(startPosition, targetPosition, std::sqrt(square), acceleration);
  return true;
}

Vec2 CalculateLeadTargetPoint(Vec2 shooter, double bulletSpeed, Vec2 target, Vec2 targetVelocity) {
  const Vec2 offset = target - shooter;
  const double a = targetVelocity.LengthSquared() - bulletSpeed * bulletSpeed;
  const double b = 2 * Dot(offset, targetVelocity), c = offset.LengthSquared();
  const double time = (-b - std::sqrt(b * b - 4 * a * c)) / (2 * a);
  return target + targetVelocity * time;
}

}  // namespace quill::Physics2D
