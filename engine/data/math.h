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
// Returns the two roots, the smaller one first unless `a` is negative. If `a` is 0, both are the same.
// Returns nullopt if no real x solves the equation, or if every x does.
std::optional<Vec2> SolveQuadraticEquation(const QuadraticEquation& equation);

}  // namespace quill::Math
