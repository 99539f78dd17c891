// A page's monotonic clock stops while the phone sleeps. Only the system time, which the player can change,
// goes on.
#include "engine/device/uptime.h"

#include <emscripten/html5.h>

#include "engine/time/clock.h"

namespace quill {

std::optional<Uptime> Uptime::Now() {
  if (Time::IsClockOverridden()) return std::nullopt;
  constexpr std::int64_t ticksPerMillisecond = Time::ticksPerSecond / 1000;
  return Uptime{"page", static_cast<std::int64_t>(emscripten_date_now()) * ticksPerMillisecond};
}

}  // namespace quill
