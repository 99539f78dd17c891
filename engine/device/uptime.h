// Time since the device was switched on, sleep included. Unlike the clock, the player can't change it.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace quill {

struct Uptime {
  std::string boot;  // an id that changes with every restart of the device
  std::int64_t ticks = 0;

  // nullopt if the platform doesn't provide it, or while tests and tools set the time by hand.
  static std::optional<Uptime> Now();
};

}  // namespace quill
