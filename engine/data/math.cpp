#include "engine/data/math.h"

#include <cmath>

namespace quill::Math {

double Descriminant(const QuadraticEquation& equation) {
  return equation.b * equation.b - 4 * equation.a * equation.c;
}

std::optional<Vec2> SolveQuadraticEquation(const QuadraticEquation& equation) {
  const auto& [a, b, c] = equation;
  if (a == 0) return b == 0 ? std::nullopt : std::optional(Vec2{-c / b, -c / b});
  const double discriminant = Descriminant(equation);
  if (discriminant < 0) return std::nullopt;
  const double root = std::sqrt(discriminant);
  return Vec2{(-b - root) / (2 * a), (root - b) / (2 * a)};
}

}  // namespace quill::Math
