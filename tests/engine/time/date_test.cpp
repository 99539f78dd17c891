#include "engine/time/date.h"

#include <gtest/gtest.h>

namespace quill {
namespace {

using namespace std::chrono_literals;

class DateTest : public testing::Test {
 protected:
  void SetUp() override { Time::SetLocalTicks(evening.ticks); }
  void TearDown() override { Time::Reset(); }
  const Date evening = Date::Of(2026, 7, 24) + 21h + 30min;
};

TEST_F(DateTest, ComputesDayAndWeekday) {
  EXPECT_EQ(Date::Now(), evening);
  EXPECT_EQ(evening.Midnight(), Date::Of(2026, 7, 24));
  EXPECT_EQ(evening.DayOfWeek(), 5);
  EXPECT_FALSE(evening.IsWeekend());
  EXPECT_TRUE((evening + 3h).IsWeekend() && (evening + 50h).IsWeekend());
  EXPECT_EQ((evening + 27h).DayOfWeek(), 0);
  EXPECT_EQ(Date::Of(2024, 3, 1) - Date::Of(2024, 2, 28), 48h);
}

TEST_F(DateTest, DatesConvertToTextAndBack) {
  EXPECT_EQ(evening.ToShortText(), "7/24/2026");
  EXPECT_EQ(Date::FromShortText("7/24/2026"), evening.Midnight());
  EXPECT_EQ(evening.ToIsoText(), "2026-07-24T21:30:00+00:00");
  for (const char* same : {"2026-07-24T21:30:00+00:00", "2026-07-24T21:30:00.1234567Z", "2026-07-24T21:30:00",
                           "2026-07-24T23:30:00+02:00", "2026-07-24T18:00:00-03:30"})
    EXPECT_EQ(Date::FromIsoText(same), evening) << same;
  for (const char* wrong : {"", "7/24", "13/1/2026", "2/30/2026", "7/24/2026 1", "text"})
    EXPECT_FALSE(Date::FromShortText(wrong)) << wrong;
  for (const char* wrong :
       {"", "2026-07-24", "2026-02-30T00:00:00Z", "2026-07-24T25:00:00Z", "2026-07-24T21:30:00x"})
    EXPECT_FALSE(Date::FromIsoText(wrong)) << wrong;
}

TEST_F(DateTest, CountdownShowsHoursMinutesAndSeconds) { EXPECT_EQ(Countdown(27h + 62s), "27:01:02"); }

}  // namespace
}  // namespace quill
