// Shots that fly out of an explosion: fragments, bones, splinters, frogs.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/type.h"

namespace quill {

class Projectile;

NAMED_ENUM(SprayWay, Up, Ahead, Back)  // `Back` is away from the surface that was hit

struct Spray {
  static void Describe(Type<Spray>& type);

  TemplateName shot;  // if empty, the spray does nothing
  int count = 1;
  SprayWay way = SprayWay::Up;
  double spread = 0;    // degrees; the shots are distributed evenly
  double jitter = 0;    // random deviation of each shot, in degrees
  Vec2 force;           // minimum and maximum
  double distance = 0;  // between the center and the start of each shot
  double safeTime = 0;  // seconds without collisions after the start

  // `ahead` is the shot's direction of flight, `back` the normal of the surface that was hit.
  std::vector<Ref<Projectile>> Launch(Vec2 center, Vec2 ahead, Vec2 back) const;
};

}  // namespace quill
