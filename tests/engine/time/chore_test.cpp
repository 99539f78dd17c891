#include "engine/time/chore.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

namespace quill {

namespace {

constexpr std::chrono::milliseconds moment(1);

}  // namespace

TEST(ChoreTest, RunsPieceByPieceUntilDone) {
  std::atomic<int> pieces = 0;
  const Chore chore([&]() -> std::optional<double> {
    if (++pieces == 3) return std::nullopt;
    return 0;
  });
  while (pieces < 3) std::this_thread::sleep_for(moment);
  std::this_thread::sleep_for(10 * moment);
  EXPECT_EQ(pieces, 3);
}

TEST(ChoreTest, DestructionStopsFurtherPieces) {
  std::atomic<int> pieces = 0;
  {
    const Chore chore([&]() -> std::optional<double> {
      ++pieces;
      return 60;
    });
    while (pieces < 1) std::this_thread::sleep_for(moment);
  }
  EXPECT_EQ(pieces, 1);
}

}  // namespace quill
