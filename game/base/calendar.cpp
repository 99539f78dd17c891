#include "game/base/calendar.h"

#include <chrono>
#include <cstdio>

#include "engine/time/clock.h"

namespace quill::Calendar {

namespace {

constexpr int secondsADay = 24 * 60 * 60;
constexpr int beforeTheEpoch = 719'162;  // from the first day of all to that of 1970

}  // namespace

int Today() { return static_cast<int>(Time::LocalTicks() / Time::ticksPerSecond / secondsADay); }

bool IsWeekend() { return Today() % 7 >= 5; }  // the first day of all was a Monday

int SecondsToMidnight() {
  return secondsADay - static_cast<int>(Time::LocalTicks() / Time::ticksPerSecond % secondsADay);
}

std::string Countdown(int seconds) {
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string ToText(int day) {
  const std::chrono::year_month_day date{std::chrono::sys_days{std::chrono::days{day - beforeTheEpoch}}};
  return fmt::format("{}/{}/{}", static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                     static_cast<int>(date.year()));
}

int FromText(const std::string& text) {
  unsigned month = 0, day = 0;
  int year = 0;
  if (std::sscanf(text.c_str(), "%u/%u/%d", &month, &day, &year) != 3) return 0;
  const std::chrono::year_month_day date{std::chrono::year{year}, std::chrono::month{month},
                                         std::chrono::day{day}};
  return date.ok() ? static_cast<int>(std::chrono::sys_days{date}.time_since_epoch().count()) + beforeTheEpoch
                   : 0;
}

}  // namespace quill::Calendar
