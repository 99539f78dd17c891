// The values of one property over a clip: keys "time:value", each with the interpolation that leads to it.
#pragma once

#include <functional>
#include <limits>
#include <string_view>
#include <vector>

#include "engine/data/json.h"

namespace quill {

// Marks a property of a pose that no clip sets.
inline constexpr double unset = std::numeric_limits<double>::quiet_NaN();

class Track {
 public:
  // `number` converts a value's text to a number, for sprites an index. With `jumps`, values aren't
  // interpolated.
  using Number = std::function<double(std::string_view)>;
  Track(const Json& text, bool jumps, const Number& number);

  double ValueAt(double time, double clipLength, bool loops) const;

 private:
  enum class Interpolation : char { Smooth, Linear, EaseIn, EaseOut, Overshoot, Step };
  struct Key {
    double time;
    double value;
    Interpolation interpolation;
    double slope = 0;
  };

  double SlopeAfterKey(std::size_t from) const;

  std::vector<Key> keys;
  double loopSlope = 0;  // slope at both ends of a looped clip
  bool jumps;
  bool repeats = false;  // the keys repeat until the clip ends
};

}  // namespace quill
