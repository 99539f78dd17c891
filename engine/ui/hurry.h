// Somebody who taps on without a pause means the button that was there when he began: another one that comes
// up under his finger counts only once he has seen it for a moment, unless both lead on.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class Button;

class Hurry {
 public:
  // A finger came down there, on this button or on none.
  bool Swallows(const Button* button, Vec2 pixels);
  bool WasThere(Vec2 pixels) const;  // or some millimetres beside

 private:
  Ref<const Button> last;
  Vec2 place;                           // pixels
  double tappedAt = -1, newSince = -1;  // as Time::SeenNow counts
};

}  // namespace quill
