#include "engine/terrain/stamp_shape.h"

#include <algorithm>
#include <cmath>

namespace quill {

namespace {

// Full over 60 % of the frame, then fading out over a sixteenth of it.
std::shared_ptr<const StampShape::Pixels> RoundHole() {
  auto pixels = std::make_shared<StampShape::Pixels>();
  constexpr int side = StampShape::Pixels::side;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      const double distance = std::hypot((x + 0.5) / side - 0.5, (y + 0.5) / side - 0.5);
      pixels->alpha[y * side + x] =
          static_cast<std::uint8_t>(std::clamp(255 * (0.5 + (0.3 - distance) * 16), 0.0, 255.0));
    }
  pixels->FindUsed();
  return pixels;
}

}  // namespace

void StampShape::Pixels::FindUsed() {
  int left = side, bottom = side, right = 0, top = 0;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      if (alpha[y * side + x] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      bottom = std::min(bottom, y);
      top = std::max(top, y + 1);
    }
  // Between samples the alpha reaches half a sample further.
  const auto share = [](double sample) { return std::clamp(sample / side, 0.0, 1.0); };
  used = left < right ? Rect{{share(left - 1), share(bottom - 1)}, {share(right + 1), share(top + 1)}} : Rect{};
}

const StampShape::Pixels& StampShape::Look() const {
  if (!pixels) {
    static const std::shared_ptr<const Pixels> round = RoundHole();
    pixels = round;
  }
  return *pixels;
}

}  // namespace quill
