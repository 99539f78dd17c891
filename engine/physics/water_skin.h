// The skin of a water: columns that pass their swing on to their neighbours. It has no ends: a wave that
// leaves one side comes in at the other, far out of sight, so the water may move along with the view.
#pragma once

#include <vector>

#include "engine/data/vec2.h"

namespace quill {

class WaterSkin {
 public:
  static constexpr double spacing = 0.5;
  explicit WaterSkin(double width)
      : heights(static_cast<std::size_t>(width / spacing)), speeds(heights.size()) {}

  void Step();
  // Something as wide as that goes through it, up or down.
  void Push(double x, double width, double speed);
  double HeightAt(double x) const;  // above the still water
  bool Rests() const { return rests; }

 private:
  int Count() const { return static_cast<int>(heights.size()); }
  std::size_t Wrapped(int column) const {
    return static_cast<std::size_t>((column % Count() + Count()) % Count());
  }

  std::vector<double> heights, speeds;  // units; units a step
  bool rests = true;
};

}  // namespace quill
