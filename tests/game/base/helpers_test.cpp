#include <gtest/gtest.h>

#include <set>

#include "engine/data/extensions.h"
#include "engine/data/math.h"
#include "game/base/physics2d.h"

namespace quill {

TEST(Math, SolvesQuadraticEquations) {
  using Math::SolveQuadraticEquation;
  EXPECT_EQ(SolveQuadraticEquation({1, -3, 2}), (Vec2{1, 2}));
  EXPECT_EQ(SolveQuadraticEquation({1, 2, 1}), (Vec2{-1, -1}));
  EXPECT_EQ(SolveQuadraticEquation({0, 2, -4}), (Vec2{2, 2}));
  EXPECT_FALSE(SolveQuadraticEquation({0, 0, 5}));
  EXPECT_FALSE(SolveQuadraticEquation({1, 0, 1}));
}

TEST(Math, LinesCrossAlsoWhenTheyStandUpright) {
  const Math::LineEquation upright({1, 1}, {1, 5}), slope({0, 0}, {1, 1});
  EXPECT_TRUE(upright.IsVertical());
  EXPECT_EQ(upright.GetPerpendicular({3, 4}).b, 4);
  EXPECT_EQ(Math::GetLinesCrossPoint(slope, Math::LineEquation::Vertical(2)), (Vec2{2, 2}));
  EXPECT_TRUE(std::isnan(Math::GetLinesCrossPoint(upright, upright).x));
  EXPECT_EQ(Math::GetClosestPoint(slope, {2, 0}), (Vec2{1, 1}));

  Vec2 first, second;
  EXPECT_EQ(Math::FindLineCircleIntersections({-4, 0}, {4, 0}, {0, 0}, 2, first, second), 2);
  EXPECT_TRUE(first == (Vec2{-2, 0}) && second == (Vec2{2, 0}));
  EXPECT_EQ(Math::FindLineCircleIntersections({0, 0}, {4, 0}, {0, 0}, 2, first, second), 1);
}

TEST(Math, Ranges) {
  EXPECT_TRUE(Math::PointInsideRect({0, 10}, {10, 0}, {0, 0}));
  EXPECT_FALSE(Math::PointInsideRect({0, 10}, {10, 0}, {10, 5}));
  EXPECT_EQ(Math::Remap(0, 10, 100, 200, 15), 200);
  EXPECT_EQ(Math::Remap(5, 5, 100, 200, 7), 100);
  EXPECT_EQ(Math::GetIntersectsWidth1D({0, 5}, {8, 3}), 2);
  EXPECT_EQ(Math::GetIntersectsWidth1D({0, 1}, {2, 3}), 0);
  Rect shared;
  EXPECT_TRUE(Math::TryGetIntersection({{0, 0}, {1, 1}}, {{1, 0}, {2, 1}}, true, shared));
  EXPECT_FALSE(Math::TryGetIntersection({{0, 0}, {1, 1}}, {{1, 0}, {2, 1}}, false, shared));
}

TEST(Physics2D, ShotsArrive) {
  EXPECT_EQ(Physics2D::GetTime(10, 0, 5), 2);
  const Vec2 start{1, 2}, target{21, 6}, gravity{0, -20};
  for (bool flat : {true, false}) {
    Vec2 velocity;
    ASSERT_TRUE(Physics2D::TryGetVelocity(start, target, 30, gravity, flat, velocity));
    EXPECT_NEAR(velocity.Length(), 30, 1e-9);
    const double time = (target.x - start.x) / velocity.x;
    EXPECT_NEAR((start + Physics2D::GetDisplacement(velocity, time, gravity)).y, target.y, 1e-9);
    EXPECT_EQ(flat, time < 1);
  }
  Vec2 velocity;
  EXPECT_FALSE(Physics2D::TryGetVelocity(start, {-500, 0}, 10, gravity, true, velocity));
  EXPECT_TRUE(velocity.x < 0 && velocity.y == -velocity.x);
  EXPECT_EQ(Physics2D::CalculateLeadTargetPoint({0, 0}, 5, {3, 4}, {}), (Vec2{3, 4}));
}

TEST(Extensions, TextsAndDirections) {
  EXPECT_EQ(ReplaceFirst("a-b-c", "-", "+"), "a+b-c");
  EXPECT_EQ(ReplaceLast("a-b-c", "-", "+"), "a-b+c");
  EXPECT_EQ(ReplaceLast("abc", "-", "+"), "abc");
  EXPECT_EQ(Truncate("abcdef", 3, "..."), "abc...");
  EXPECT_TRUE(PointInTriangle2D({1, 0}, {0, 0}, {2, 0}, {0, 2}));
  EXPECT_FALSE(PointInTriangle2D({2, 2}, {0, 0}, {2, 0}, {0, 2}));
  EXPECT_EQ(AngleBetween({0, 1}, {1, 0}, false), 90);
  EXPECT_EQ(AngleBetween({0, 1}, {1, 0}, true), -90);
}

TEST(Extensions, ChanceReachesEverything) {
  std::vector<int> list{1, 2, 3};
  std::set<int> drawn;
  std::set<std::vector<int>> orders;
  for (int i = 0; i < 200; ++i) {
    drawn.insert(RandomValue(list, 1));
    orders.insert(Shuffle(list));
    list = {1, 2, 3};
  }
  EXPECT_EQ(drawn, (std::set<int>{2, 3}));
  EXPECT_EQ(orders.size(), 6);
  EXPECT_EQ(RandomValue(std::vector<int>{}), 0);
}

}  // namespace quill
