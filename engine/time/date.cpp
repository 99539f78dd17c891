#include "engine/time/date.h"

#include <cstdio>

namespace quill {

namespace {

using std::chrono::days;
using std::chrono::year_month_day;

constexpr std::int64_t ticksPerDay = 86'400 * Time::ticksPerSecond;
constexpr std::chrono::sys_days firstDay = std::chrono::year{1} / 1 / 1;

year_month_day DayOf(const Date& date) { return firstDay + days(date.ticks / ticksPerDay); }

std::optional<Date> DateOf(const year_month_day& day) {
  if (!day.ok() || day.year() < std::chrono::year{1}) return std::nullopt;
  return Date{(std::chrono::sys_days(day) - firstDay).count() * ticksPerDay};
}

}  // namespace

Date Date::Of(int year, unsigned month, unsigned day) {
  return DateOf(std::chrono::year(year) / static_cast<int>(month) / static_cast<int>(day)).value_or(Date{});
}

Date Date::Midnight() const { return {ticks - ticks % ticksPerDay}; }

int Date::DayOfWeek() const {
  return static_cast<int>(std::chrono::weekday(std::chrono::sys_days(DayOf(*this))).c_encoding());
}

std::string Date::ToShortText() const {
  const year_month_day day = DayOf(*this);
  return fmt::format("{}/{}/{}", unsigned(day.month()), unsigned(day.day()), int(day.year()));
}

std::optional<Date> Date::FromShortText(std::string_view text) {
  int month = 0, day = 0, year = 0, length = 0;
  const std::string whole(text);
  if (std::sscanf(whole.c_str(), "%2d/%2d/%4d%n", &month, &day, &year, &length) != 3) return std::nullopt;
  if (length != static_cast<int>(whole.size())) return std::nullopt;
  return DateOf(std::chrono::year(year) / month / day);
}

std::string Date::ToIsoText() const {
  const year_month_day day = DayOf(*this);
  const std::int64_t second = ticks % ticksPerDay / Time::ticksPerSecond;
  const std::int64_t minutes = Time::UtcOffset() / Time::ticksPerSecond / 60;
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}{}{:02}:{:02}", int(day.year()),
                     unsigned(day.month()), unsigned(day.day()), second / 3600, second / 60 % 60, second % 60,
                     minutes < 0 ? '-' : '+', std::abs(minutes) / 60, std::abs(minutes) % 60);
}

std::optional<Date> Date::FromIsoText(std::string_view text) {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, length = 0;
  const std::string whole(text);
  if (std::sscanf(whole.c_str(), "%4d-%2d-%2dT%2d:%2d:%2d%n", &year, &month, &day, &hour, &minute, &second,
                  &length) != 6)
    return std::nullopt;
  const auto date = DateOf(std::chrono::year(year) / month / day);
  if (!date || hour > 23 || minute > 59 || second > 59) return std::nullopt;
  const Date there = *date + std::chrono::seconds((hour * 60 + minute) * 60 + second);

  std::string_view rest = std::string_view(whole).substr(length);
  if (rest.starts_with('.'))
    rest.remove_prefix(std::min(rest.find_first_not_of("0123456789", 1), rest.size()));
  if (rest.empty()) return there;  // without a time zone it is local time
  int offsetHours = 0, offsetMinutes = 0;
  if (rest != "Z" && std::sscanf(rest.data(), "%3d:%2d", &offsetHours, &offsetMinutes) != 2)
    return std::nullopt;
  const int offset = offsetHours * 60 + (rest.starts_with('-') ? -offsetMinutes : offsetMinutes);
  return Date{there.ticks + Time::UtcOffset()} - std::chrono::minutes(offset);
}

std::string Countdown(std::chrono::seconds left) {
  const auto seconds = left.count();
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace quill
