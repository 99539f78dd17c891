#include "engine/data/polyline.h"

#include <gtest/gtest.h>

namespace quill {

TEST(Polyline, PositionsAreMeasuredAlongTheLine) {
  const Polyline line{{{0, 0}, {4, 0}, {4, 0}, {4, 4}}};
  EXPECT_EQ(line.Length(), 8);
  EXPECT_EQ(line.At(5), Vec2(4, 1));
  EXPECT_EQ(line.At(99), Vec2(4, 4));
  EXPECT_EQ(line.ClosestOffset({6, 2}), 6);
  EXPECT_EQ(line.ClosestOffset({-1, 9}), 8) << "the nearest point is the end of the line";
  EXPECT_EQ(line.Part(1, 6).points, (std::vector<Vec2>{{1, 0}, {4, 0}, {4, 0}, {4, 2}}));
  EXPECT_EQ(line.Part(1, 3).points, (std::vector<Vec2>{{1, 0}, {3, 0}}));
}

}  // namespace quill
