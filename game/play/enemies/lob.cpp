#include "game/play/enemies/lob.h"

#include <cmath>
#include <limits>

#include "engine/physics/physics.h"

namespace quill {

double Lob::SpeedAlong(Vec2 line) const {
  const Vec2 way = to - from;
  const double gravity = Physics::gravity.Length() * gravityScale;
  const double drop = way.x * line.y / line.x - way.y;  // of the path below the line, at the target
  if (drop <= 0) return std::numeric_limits<double>::infinity();
  return std::abs(way.x / line.Normalized().x) * std::sqrt(gravity / 2 / drop);
}

}  // namespace quill
