// Ranges from which random values are drawn.
#pragma once

#include "engine/data/random.h"
#include "engine/object/type.h"

namespace quill {

struct RangedFloat {
  static void Describe(Type<RangedFloat>& type);
  float minValue = 0, maxValue = 0;
  float GetRandomValue(Random::Stream& from) const {
    return static_cast<float>(from.Range(double{minValue}, double{maxValue}));
  }
};

struct RangedInt {
  static void Describe(Type<RangedInt>& type);
  int minValue = 0, maxValue = 0;  // `maxValue` is exclusive
  int GetRandomValue(Random::Stream& from) const { return from.Range(minValue, maxValue); }
};

}  // namespace quill
