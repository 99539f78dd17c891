// A smooth curve through given points, each with a slope before and after it. Outside of them it keeps the
// value of the first or last point.
#pragma once

#include <vector>

#include "engine/object/type.h"

namespace quill {

struct CurveKey {
  static void Describe(Type<CurveKey>& type);
  double at = 0, value = 0;
  double slopeBefore = 0, slopeAfter = 0;
};

struct Curve {
  static void Describe(Type<Curve>& type);
  std::vector<CurveKey> keys;  // sorted by `at`
  double At(double x) const;
};

}  // namespace quill
