// Prevents accidental presses during rapid tapping: if another button appears under the finger, taps on it
// are ignored until the player has had a moment to see it. Doesn't apply if both buttons have `leadsOn`.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class Button;

class DoubleTapFilter {
 public:
  // Call for every touch-down, with the button it hits or null. Returns false if the tap must be ignored.
  bool AcceptTap(const Button* button, Vec2 pixels);
  bool IsNearLastTap(Vec2 pixels) const;

 private:
  Ref<const Button> last;
  Vec2 lastPosition;  // of the last tap, in pixels
  // Times from Time::ClampedRealNow(): of the last tap, and of the first tap on the current button in a
  // series of rapid taps.
  double lastTapAt = -1, buttonChangedAt = -1;
};

}  // namespace quill
