// How long the device has been on, asleep or awake: the one clock that nobody can set.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace quill {

struct Uptime {
  std::string boot;  // another one after each start of the device
  std::int64_t ticks = 0;

  // Nothing where the device doesn't tell, and while the time is set by hand.
  static std::optional<Uptime> Now();
};

}  // namespace quill
