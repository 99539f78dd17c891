// Solves quadratic equations.
#pragma once

#include <optional>

#include "engine/data/vec2.h"

namespace quill::Math {

// a x² + b x + c
struct QuadraticEquation {
  double a = 0, b = 0, c = 0;
};
double Descriminant(const QuadraticEquation& equation);
// The two roots, the smaller one first unless `a` is negative. If `a` is 0, both are the same. No value if
// there is no real root or if every x is one.
std::optional<Vec2> SolveQuadraticEquation(const QuadraticEquation& equation);

}  // namespace quill::Math
