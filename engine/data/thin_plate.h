// The smoothest way to bend everything along when a few points are moved, as a thin sheet of metal would.
#pragma once

#include <span>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

class ThinPlate {
 public:
  ThinPlate() = default;
  // At least three points that don't lie on one line.
  explicit ThinPlate(std::span<const Vec2> points);

  // How much a place follows each of the points. Together they are 1: a place goes where the points' new
  // places, times these, add up to.
  std::vector<double> PullsAt(Vec2 place) const;

 private:
  std::vector<Vec2> points;
  std::vector<double> inverse;  // of the equations between the points; square
};

}  // namespace quill
