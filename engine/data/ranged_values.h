// A range to draw from.
#pragma once

#include "engine/data/random.h"
#include "engine/object/type.h"

namespace quill {

struct RangedFloat {
  static void Describe(Type<RangedFloat>& type);
  float minValue = 0, maxValue = 0;
  float GetRandomValue() const {
    return static_cast<float>(Random::Range(double{minValue}, double{maxValue}));
  }
};

struct RangedInt {
  static void Describe(Type<RangedInt>& type);
  int minValue = 0, maxValue = 0;  // the greatest is never drawn
  int GetRandomValue() const { return Random::Range(minValue, maxValue); }
};

}  // namespace quill
