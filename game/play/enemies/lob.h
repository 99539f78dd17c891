// The arc of a shot: the launch speed that it needs to reach a point, and whether anything is in its way.
#pragma once

#include "engine/assets/names.h"
#include "engine/data/vec2.h"

namespace quill {

struct Lob {
  static constexpr Vec2 chest{0, 3};  // of the postman, above his feet

  Vec2 from, to;
  double gravityScale = 1, radius = 0;  // of the shot

  // Aims at the postman's belt or, for a miss, at the ground `shortBy` units in front of him. If the shot is
  // round or he is close, a miss passes over his head instead.
  static Lob AtPlayer(const TemplateName& shot, Vec2 from, double shortBy = 0);

  double LaunchSpeedAlong(Vec2 line) const;  // infinite if the line never rises above the target
  // Whether the shot can reach its target without hitting terrain and, with `avoidsObjects`, other objects.
  bool IsClear(Vec2 line, double maxSpeed, bool avoidsObjects) const;
};

}  // namespace quill
