#include "engine/device/uptime.h"

#include <ctime>
#include <fstream>

#include "engine/device/device.h"
#include "engine/time/clock.h"

namespace quill {

std::optional<Uptime> Uptime::Now() {
  if (const Json& settings = Device::SettingsOf("uptime"); !settings.empty())
    return Uptime{settings.at("boot"), settings.at("seconds").get<std::int64_t>() * Time::ticksPerSecond};
  if (Time::IsClockOverridden()) return std::nullopt;
  static const std::string boot = [] {
    std::string id;
    std::getline(std::ifstream("/proc/sys/kernel/random/boot_id"), id);
    return id;
  }();
  timespec on{};
  if (boot.empty() || clock_gettime(CLOCK_BOOTTIME, &on) != 0) return std::nullopt;
  return Uptime{boot, on.tv_sec * Time::ticksPerSecond + on.tv_nsec / 100};
}

}  // namespace quill
