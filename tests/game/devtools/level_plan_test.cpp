#include "game/devtools/level_plan.h"

#include <gtest/gtest.h>

#include <map>

#include "game/devtools/level_editor_utilities.h"

namespace quill {

// Returns how many squares of each row are covered by a box of this size that is rotated around the origin.
std::map<int, int> CoveredSquaresPerRow(Vec2 size, double degrees) {
  Polygon box;
  for (const Vec2 corner : Rect{-size / 2, size / 2}.Corners()) box.push_back(corner.Rotated(degrees));
  std::map<int, int> rows;
  for (const Coordinates& each : SquaresCoveredBy(box)) ++rows[each.Item1];
  return rows;
}

TEST(LevelPlanTest, FindsTheSquaresCoveredByARotatedBox) {
  using Rows = std::map<int, int>;
  const double diamond = std::sqrt(8);
  EXPECT_EQ(CoveredSquaresPerRow({4, 2}, 0), (Rows{{-1, 4}, {0, 4}}));
  EXPECT_EQ(CoveredSquaresPerRow({4, 2}, 90), (Rows{{-2, 2}, {-1, 2}, {0, 2}, {1, 2}}));
  EXPECT_EQ(CoveredSquaresPerRow({diamond, diamond}, 45), (Rows{{-2, 2}, {-1, 4}, {0, 4}, {1, 2}}));
}

TEST(LevelPlanTest, NodeOccupiesAllSquaresOfItsSizeAndRotatesInStepsOf90Degrees) {
  Node node({0, 0}, 1, {1, 1}, {});
  node.Setup("Plank", {}, {2, 3}, 4, 1);
  EXPECT_EQ(node.occupiedPositions,
            (std::vector<Coordinates>{{4, 1}, {4, 2}, {4, 3}, {5, 1}, {5, 2}, {5, 3}}));
  for (const int degrees : {90, 180, 270, 0}) {
    node.Rotate(90, {});
    EXPECT_EQ(node.rotationDegrees, degrees);
    EXPECT_EQ(node.isRotated, degrees != 0);
  }
}

TEST(LevelPlanTest, SplitsARotatedRectangleIntoOneRectanglePerRow) {
  using namespace LevelEditorUtilities;
  const Rect plank{{0, 0}, {4, 2}};
  const RotatedObjectsInfo flat = GetNewPoints(plank, 0, 1);
  EXPECT_EQ(flat.topPoint, Vec2(4, 2));
  EXPECT_EQ(flat.bottomPoint, Vec2(0, 0));
  EXPECT_EQ(flat.leftPoint, Vec2(0, 0));
  EXPECT_EQ(flat.rightPoint, Vec2(4, 0));
  EXPECT_LT(Distance(GetNewPoint({1, 0}, {0, 0}, std::numbers::pi / 2), {0, 1}), 1e-9);

  const auto near = [](const Rect& a, const Rect& b) {
    return Distance(a.min, b.min) < 1e-6 && Distance(a.max, b.max) < 1e-6;
  };
  for (const auto& [degrees, rows] : std::map<int, std::vector<Rect>>{
           {0, {{{0, 1}, {4, 2}}, {{0, 0}, {4, 1}}}},
           {90, {{{1, 2}, {3, 3}}, {{1, -1}, {3, 0}}, {{1, 0}, {3, 1}}, {{1, 1}, {3, 2}}}}}) {
    const std::vector<Rect> found = GetRotatedOccupiedRects(plank, degrees, 1);
    EXPECT_TRUE(std::ranges::equal(found, rows, near)) << degrees;
  }
}

}  // namespace quill
