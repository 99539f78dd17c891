#include "engine/ui/double_tap_filter.h"

#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/ui/button.h"

namespace quill {

namespace {
constexpr double sameSpotDistance = 0.05, strayDistance = 0.1;  // of the screen's height
}

bool DoubleTapFilter::IsNearLastTap(Vec2 pixels) const {
  return Distance(pixels, lastPosition) < strayDistance * Screen::Size().y;
}

bool DoubleTapFilter::AcceptTap(const Button* button, Vec2 pixels) {
  constexpr double pause = 0.6;  // seconds
  const double now = Time::ClampedRealNow();
  // Rapid taps drift by some millimeters, so they may hit a button that has just appeared nearby. A
  // neighboring button that was there before is pressed on purpose.
  const bool mayBeStray = button && (last == button || button->AppearedAt() > lastTapAt);
  const double reach = (mayBeStray ? strayDistance : sameSpotDistance) * Screen::Size().y;
  const bool goesOn = now < lastTapAt + pause && Distance(pixels, lastPosition) < reach;
  if (!button && !goesOn) return true;
  lastTapAt = now;
  lastPosition = pixels;
  if (!button) return true;
  if (!goesOn)
    buttonChangedAt = -pause;
  else if (last.Get() != button)
    buttonChangedAt = last && last->leadsOn && button->leadsOn ? -pause : now;
  last = button;
  return now >= buttonChangedAt + pause;
}

}  // namespace quill
