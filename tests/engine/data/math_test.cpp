#include "engine/data/math.h"

#include <gtest/gtest.h>

namespace quill {

TEST(Math, SolvesQuadraticEquations) {
  using Math::SolveQuadraticEquation;
  EXPECT_EQ(SolveQuadraticEquation({1, -3, 2}), (Vec2{1, 2}));
  EXPECT_EQ(SolveQuadraticEquation({1, 2, 1}), (Vec2{-1, -1}));
  EXPECT_EQ(SolveQuadraticEquation({0, 2, -4}), (Vec2{2, 2}));
  EXPECT_FALSE(SolveQuadraticEquation({0, 0, 5}));
  EXPECT_FALSE(SolveQuadraticEquation({1, 0, 1}));
}

}  // namespace quill
