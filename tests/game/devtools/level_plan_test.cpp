#include "game/devtools/level_plan.h"

#include <gtest/gtest.h>

#include <map>

namespace quill {

// How many squares of each row a box of this size covers when it is turned about the origin.
std::map<int, int> RowsOf(Vec2 size, double degrees) {
  Polygon box;
  for (const Vec2 corner : Rect{-size / 2, size / 2}.Corners()) box.push_back(corner.Rotated(degrees));
  std::map<int, int> rows;
  for (const Square& each : CoveredBy(box)) ++rows[each.row];
  return rows;
}

TEST(LevelPlanTest, FindsTheSquaresBelowATurnedBox) {
  using Rows = std::map<int, int>;
  const double diamond = std::sqrt(8);
  EXPECT_EQ(RowsOf({4, 2}, 0), (Rows{{-1, 4}, {0, 4}}));
  EXPECT_EQ(RowsOf({4, 2}, 90), (Rows{{-2, 2}, {-1, 2}, {0, 2}, {1, 2}}));
  EXPECT_EQ(RowsOf({diamond, diamond}, 45), (Rows{{-2, 2}, {-1, 4}, {0, 4}, {1, 2}}));
}

}  // namespace quill
