// What flies out of a burst: fragments, bones, splinters, frogs.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/type.h"

namespace quill {

class Projectile;

NAMED_ENUM(SprayWay, Up, Ahead, Back)  // back: out of what was hit

struct Spray {
  static void Describe(Type<Spray>& type);

  TemplateName shot;  // empty: nothing does
  int count = 1;
  SprayWay way = SprayWay::Up;
  double spread = 0;    // degrees that they share evenly
  double jitter = 0;    // by which each may stray
  Vec2 force;           // the least and the greatest
  double distance = 0;  // from the middle, where they begin
  double safeTime = 0;  // seconds in which they touch nothing

  // `ahead` is where the shot flew, `back` where the hit surface looks.
  std::vector<Ref<Projectile>> Launch(Vec2 center, Vec2 ahead, Vec2 back) const;
};

}  // namespace quill
