// A line through points, measured by the way along it from its first point: where a cable is cut, how far a
// fuse has burnt.
#pragma once

#include <vector>

#include "engine/data/vec2.h"

namespace quill {

struct Polyline {
  std::vector<Vec2> points;  // at least one

  double Length() const;
  Vec2 At(double way) const;  // the line's end for ways beyond it
  double Nearest(Vec2 place) const;
  Polyline Part(double from, double to) const;  // what lies between two ways, in its own order
};

}  // namespace quill
