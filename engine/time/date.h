// A date and time of day, in the device's time zone unless noted otherwise.
#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/time/clock.h"

namespace quill {

struct Date {
  std::int64_t ticks = 0;  // as in Time::LocalTicks()

  static Date Now() { return {Time::LocalTicks()}; }
  static Date UtcNow() { return {Time::LocalTicks() - Time::UtcOffset()}; }
  static Date Of(int year, unsigned month, unsigned day);

  Date Midnight() const;  // the start of this day
  int DayOfWeek() const;  // 0 is Sunday
  bool IsWeekend() const { return DayOfWeek() % 6 == 0; }

  // Texts such as "7/24/2026".
  std::string ToShortText() const;
  static std::optional<Date> FromShortText(std::string_view text);
  // Texts such as "2026-07-24T09:30:00+02:00". Any time zone can be read.
  std::string ToIsoText() const;
  static std::optional<Date> FromIsoText(std::string_view text);

  auto operator<=>(const Date&) const = default;
  Date operator+(std::chrono::seconds time) const { return {ticks + time.count() * Time::ticksPerSecond}; }
  Date operator-(std::chrono::seconds time) const { return *this + -time; }
  std::chrono::seconds operator-(Date other) const {
    return std::chrono::seconds((ticks - other.ticks) / Time::ticksPerSecond);
  }
};

std::string Countdown(std::chrono::seconds left);  // "21:14:07"

}  // namespace quill
