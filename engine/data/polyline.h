// A line through several points. A place on it is given by the distance along the line from its first point,
// such as where a cable is cut or how far a fuse has burned.
#pragma once

#include <vector>

#include "engine/data/vec2.h"

namespace quill {

struct Polyline {
  std::vector<Vec2> points;  // at least one

  double Length() const;
  Vec2 At(double distance) const;               // clamped to both ends of the line
  double ClosestOffset(Vec2 point) const;       // the distance at which the line is closest to `point`
  Polyline Part(double from, double to) const;  // the part between two distances
};

}  // namespace quill
