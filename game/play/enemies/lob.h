// The arc of a shot: how fast it has to leave along a line to get somewhere, and whether earth or rock is in
// its way.
#pragma once

#include "engine/assets/names.h"
#include "engine/data/vec2.h"

namespace quill {

struct Lob {
  static constexpr Vec2 chest{0, 3};  // of the player, above his feet

  Vec2 from, to;
  double gravityScale = 1, radius = 0;  // of the shot

  // To the player's belt, or to the ground so far before him. From near, a miss goes over his head.
  static Lob AtPlayer(const TemplateName& shot, Vec2 from, double shortBy = 0);

  double SpeedAlong(Vec2 line) const;  // infinite where that line never rises above the target
  // Past earth and rock, or past everybody and everything.
  bool GetsThrough(Vec2 line, double mostSpeed, bool meetsNothing) const;
};

}  // namespace quill
