#include "game/base/physics2d.h"

namespace quill::Physics2D {

Vec2 GetVelocity(Vec2 startPosition, Vec2 targetPosition, double time, Vec2 acceleration) {
  return (targetPosition - startPosition) / time - acceleration * (time / 2);
}

std::optional<Vec2> GetFlatVelocity(Vec2 startPosition, Vec2 targetPosition, double speed,
                                    Vec2 acceleration) {
  const Vec2 way = targetPosition - startPosition;
  // The speed fixes the square of the flight time: the smaller solution of a quadratic equation.
  const double reach = speed * speed + Dot(way, acceleration), c = way.LengthSquared();
  const double squaredTime = 2 * c / (reach + std::sqrt(reach * reach - acceleration.LengthSquared() * c));
  if (!(squaredTime > 0)) return std::nullopt;  // there may be no solution at all
  return GetVelocity(startPosition, targetPosition, std::sqrt(squaredTime), acceleration);
}

}  // namespace quill::Physics2D
