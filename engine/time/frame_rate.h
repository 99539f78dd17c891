// Frames per second, smoothed for display.
#pragma once

#include <cmath>

#include "engine/time/clock.h"

namespace quill {

class FrameRate {
 public:
  void Sample() { frame += (Time::RealDelta() - frame) * 0.1; }  // call once a frame
  double PerSecond() const { return frame > 0 ? std::ceil(1 / frame) : 0; }

 private:
  double frame = 0;  // average duration in seconds
};

}  // namespace quill
