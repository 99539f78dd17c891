#include "engine/spare/geometry.h"

#include <gtest/gtest.h>

namespace quill {

TEST(Geometry, LineFunctionsAlsoHandleVerticalLines) {
  const Math::LineEquation upright({1, 1}, {1, 5}), slope({0, 0}, {1, 1});
  EXPECT_TRUE(upright.IsVertical());
  EXPECT_EQ(upright.GetPerpendicular({3, 4}).b, 4);
  EXPECT_EQ(Math::GetLinesCrossPoint(slope, Math::LineEquation::Vertical(2)), (Vec2{2, 2}));
  EXPECT_TRUE(std::isnan(Math::GetLinesCrossPoint(upright, upright).x));
  EXPECT_EQ(Math::GetClosestPoint(slope, {2, 0}), (Vec2{1, 1}));
  EXPECT_TRUE(Math::PointUnderOrLeftLine({0, 3}, upright, false));
  EXPECT_TRUE(Math::PointUnderOrLeftLine({2, 2}, slope, true));
  EXPECT_FALSE(Math::PointUnderOrLeftLine({2, 2}, slope, false));
  EXPECT_TRUE(Math::IsSegmentIntersectsPoint({0, 0}, {4, 4}, {2, 1}, 0.8));
  EXPECT_FALSE(Math::IsSegmentIntersectsPoint({0, 0}, {4, 4}, {2, 1}, 0.6));

  Vec2 first, second;
  EXPECT_EQ(Math::FindLineCircleIntersections({-4, 0}, {4, 0}, {0, 0}, 2, first, second), 2);
  EXPECT_TRUE(first == (Vec2{-2, 0}) && second == (Vec2{2, 0}));
  EXPECT_EQ(Math::FindLineCircleIntersections({0, 0}, {4, 0}, {0, 0}, 2, first, second), 1);
}

TEST(Geometry, BezierCurvesFollowTheirControlPointsAndStopAtTheEnd) {
  EXPECT_EQ(Math::GetBezierPointQuadratic({0, 0}, {1, 2}, {2, 0}, 0.5), (Vec2{1, 1}));
  EXPECT_EQ(Math::GetBezierPointCubic({0, 0}, {0, 4}, {4, 4}, {4, 0}, 0.5), (Vec2{2, 3}));
  EXPECT_EQ(Math::GetBezierPointCubic({0, 0}, {0, 4}, {4, 4}, {4, 0}, 7), (Vec2{4, 0}));
}

TEST(Geometry, RangesAndRectsReportTheirOverlap) {
  EXPECT_TRUE(Math::PointInsideRect({0, 10}, {10, 0}, {0, 0}));
  EXPECT_FALSE(Math::PointInsideRect({0, 10}, {10, 0}, {10, 5}));
  EXPECT_EQ(Math::Remap(0, 10, 100, 200, 15), 200);
  EXPECT_EQ(Math::Remap(5, 5, 100, 200, 7), 100);
  EXPECT_EQ(Math::GetIntersectsWidth1D({0, 5}, {8, 3}), 2);
  EXPECT_EQ(Math::GetIntersectsWidth1D({0, 1}, {2, 3}), 0);
  EXPECT_TRUE(Math::IsIntersects1D({5, 0}, {5, 8}));
  EXPECT_FALSE(Math::IsIntersects1D({0, 1}, {2, 3}));
  Rect shared;
  EXPECT_TRUE(Math::TryGetIntersection({{0, 0}, {1, 1}}, {{1, 0}, {2, 1}}, true, shared));
  EXPECT_FALSE(Math::TryGetIntersection({{0, 0}, {1, 1}}, {{1, 0}, {2, 1}}, false, shared));
  EXPECT_TRUE(Math::IsInside({{0, 0}, {4, 4}}, {{1, 1}, {2, 4}}));
  EXPECT_FALSE(Math::IsInside({{0, 0}, {4, 4}}, {{1, 1}, {2, 5}}));
}

}  // namespace quill
