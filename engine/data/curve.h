// A smooth curve through given points, each with its slope before and after. It keeps its end values outside.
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
  std::vector<CurveKey> keys;  // in order
  double At(double x) const;
};

}  // namespace quill
