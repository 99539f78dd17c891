// Thin plate spline: when a few points move, everything else follows as smoothly as a bent sheet of metal.
#pragma once

#include <span>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

class ThinPlate {
 public:
  ThinPlate() = default;
  // Needs at least three points that aren't all on one line.
  explicit ThinPlate(std::span<const Vec2> points);

  // The weights with which a position follows the points. They add up to 1. The position moves to the sum of
  // the points' new positions, each multiplied by its weight.
  std::vector<double> WeightsAt(Vec2 position) const;

 private:
  std::vector<Vec2> points;
  std::vector<double> inverse;  // inverse of the square matrix of the spline's equations
};

}  // namespace quill
