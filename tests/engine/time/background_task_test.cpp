#include "engine/time/background_task.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

namespace quill {

namespace {

constexpr std::chrono::milliseconds moment(1);

}  // namespace

TEST(BackgroundTaskTest, RunsPieceByPieceUntilDone) {
  std::atomic<int> steps = 0;
  const BackgroundTask chore([&]() -> std::optional<double> {
    if (++steps == 3) return std::nullopt;
    return 0;
  });
  while (steps < 3) std::this_thread::sleep_for(moment);
  std::this_thread::sleep_for(10 * moment);
  EXPECT_EQ(steps, 3);
}

TEST(BackgroundTaskTest, DestroyedTaskRunsNoMoreSteps) {
  std::atomic<int> steps = 0;
  {
    const BackgroundTask chore([&]() -> std::optional<double> {
      ++steps;
      return 60;
    });
    while (steps < 1) std::this_thread::sleep_for(moment);
  }
  EXPECT_EQ(steps, 1);
}

}  // namespace quill
