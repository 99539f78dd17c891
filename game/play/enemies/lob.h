// The arc of a shot: how fast it has to leave along a line to get somewhere.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

struct Lob {
  Vec2 from, to;
  double gravityScale = 1;  // of the shot's body

  double SpeedAlong(Vec2 line) const;  // infinite where that line never rises above the target
};

}  // namespace quill
