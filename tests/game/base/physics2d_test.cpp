#include "game/base/physics2d.h"

#include <gtest/gtest.h>

namespace quill {

TEST(Physics2D, ComputedVelocitiesReachTheTarget) {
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

}  // namespace quill
