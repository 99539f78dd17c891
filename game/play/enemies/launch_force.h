// How hard to shoot along a line so that the shot comes down on its target. A table tells how likely each
// shot since the alert is to hit; the others fall short or go too far. A field of whoever shoots in arcs.
#pragma once

#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/type.h"

namespace quill {

struct LaunchForce {
  static void Describe(Type<LaunchForce>& type);

  double maxShootingForce = 60;
  double projectileGravScale = 1;
  std::vector<int> hitProbabilities{100};  // in percent, shot by shot; the last one stays
  double accuracyError = 1;                // of a shot that hits
  double missVariantionPositive = 4, missVariantionNegative = -4;

  int shotCount = 1;  // number of the next shot

  // `way` leads from the muzzle to the target. Counts the shot.
  double CalculateForce(Vec2 way, Vec2 direction);

 private:
  bool DoHitTarget();
};

}  // namespace quill
