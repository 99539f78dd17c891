// The surface of water: a row of columns that pass waves on to their neighbors. It wraps around: a wave that
// leaves on one side comes back on the other, far off screen, so the water can move along with the camera.
#pragma once

#include <vector>

#include "engine/data/vec2.h"

namespace quill {

class WaterSurface {
 public:
  static constexpr double spacing = 0.5;
  explicit WaterSurface(double width)
      : heights(static_cast<std::size_t>(width / spacing)), speeds(heights.size()) {}

  void Step();
  // Makes waves where something of this width passes through the surface. A positive speed is upwards.
  void Push(double x, double width, double speed);
  double HeightAt(double x) const;  // relative to the still water
  bool IsAtRest() const { return rests; }

 private:
  int Count() const { return static_cast<int>(heights.size()); }
  std::size_t Wrapped(int column) const {
    return static_cast<std::size_t>((column % Count() + Count()) % Count());
  }

  std::vector<double> heights, speeds;  // in units, and in units per step
  bool rests = true;
};

}  // namespace quill
