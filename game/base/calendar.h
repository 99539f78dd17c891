// Days of the player's own calendar, counted from the first day of all.
#pragma once

#include <string>

namespace quill::Calendar {

int Today();
bool IsWeekend();
int SecondsToMidnight();
std::string Countdown(int seconds);  // "21:14:07"

// "12/25/2026", as saves keep a day. One that doesn't read is long ago.
std::string ToText(int day);
int FromText(const std::string& text);

}  // namespace quill::Calendar
