// Equations.
#pragma once

#include <optional>

#include "engine/data/vec2.h"

namespace quill::Math {

// a x² + b x + c
struct QuadraticEquation {
  double a = 0, b = 0, c = 0;
};
double Descriminant(const QuadraticEquation& equation);
// Where it is 0; the smaller root first unless a is negative. Nothing when there is no single answer.
std::optional<Vec2> SolveQuadraticEquation(const QuadraticEquation& equation);

}  // namespace quill::Math
