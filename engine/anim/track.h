// How one property of a part moves through a clip: keys "time:value", each with the way in which it is
// reached.
#pragma once

#include <functional>
#include <limits>
#include <string_view>
#include <vector>

#include "engine/data/json.h"

namespace quill {

// In poses: this clip leaves the property as it is.
inline constexpr double unset = std::numeric_limits<double>::quiet_NaN();

class Track {
 public:
  // `number` turns a value's text into a number: sprites are numbered. `jumps`: nothing lies between two
  // keys.
  using Number = std::function<double(std::string_view)>;
  Track(const Json& text, bool jumps, const Number& number);

  double At(double time, double clipLength, bool loops) const;

 private:
  enum class Way : char { Smooth, Straight, Gathering, Settling, Overshooting, Jumping };
  struct Key {
    double time;
    double value;
    Way way;
    double slope = 0;
  };

  double Steepness(std::size_t from) const;

  std::vector<Key> keys;
  double loopSlope = 0;  // at both ends, when the clip begins again
  bool jumps;
  bool repeats = false;
};

}  // namespace quill
