#include "engine/physics/water_surface.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/time/clock.h"

namespace quill {

namespace {

constexpr double pass = 0.25;      // makes waves travel at 12.5 units per second
constexpr double pull = 0.008;     // pulls the surface back to level
constexpr double calming = 0.975;  // share of the speed left after each step
constexpr double highest = 1.6;
constexpr double calm = 1e-3;

}  // namespace

void WaterSurface::Step() {
  if (rests) return;
  double liveliest = 0;
  for (int i = 0; i < Count(); ++i) {
    const double left = heights[i > 0 ? i - 1 : Count() - 1], right = heights[i + 1 < Count() ? i + 1 : 0];
    speeds[i] = (speeds[i] + pass * (left + right - 2 * heights[i]) - pull * heights[i]) * calming;
    liveliest = std::max(liveliest, std::abs(speeds[i]) + std::abs(heights[i]) * 0.05);
  }
  for (int i = 0; i < Count(); ++i) heights[i] = std::clamp(heights[i] + speeds[i], -highest, highest);
  rests = liveliest < calm;
}

// An object that sinks into the water presses down the columns below it and raises those beside it.
void WaterSurface::Push(double x, double width, double speed) {
  const double reach = std::max(width / 2, spacing);
  const int first = static_cast<int>(std::ceil((x - 2 * reach) / spacing));
  const int last = static_cast<int>(std::floor((x + 2 * reach) / spacing));
  for (int i = first; i <= last; ++i) {
    const double away = std::abs(i * spacing - x) / reach;
    speeds[Wrapped(i)] += speed * Time::physicsStep * std::cos(away * std::numbers::pi / 2);
  }
  rests = false;
}

double WaterSurface::HeightAt(double x) const {
  if (rests) return 0;
  const double column = std::floor(x / spacing);
  const int left = static_cast<int>(column);
  return Lerp(heights[Wrapped(left)], heights[Wrapped(left + 1)], x / spacing - column);
}

}  // namespace quill
