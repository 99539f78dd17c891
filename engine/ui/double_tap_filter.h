// Prevents accidental presses during rapid tapping: if another button appears under the finger,
// taps on it are ignored until the player has had a moment to see it. This doesn't apply if both buttons have
// `leadsOn`.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class Button;

class DoubleTapFilter {
 public:
  // Call for every touch-down, with the button it hits or null. Returns false if the tap must be ignored.
  bool AcceptTap(const Button* button, Vec2 pixels);
  bool IsNearLastTap(Vec2 pixels) const;  // true at or near the last tap

 private:
  Ref<const Button> last;
  Vec2 lastPosition;  // of the last tap, in pixels
  // As Time::ClampedRealNow(): the last tap, and the first one on the present button during rapid tapping.
  double lastTapAt = -1, buttonChangedAt = -1;
};

}  // namespace quill
