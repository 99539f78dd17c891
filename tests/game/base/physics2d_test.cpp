#include "game/base/physics2d.h"

#include <gtest/gtest.h>

namespace quill {

TEST(Physics2D, FlatShotsArriveWhereTheyCan) {
  const Vec2 start{1, 2}, target{21, 6};
  for (const Vec2 gravity : {Vec2{0, -20}, Vec2{}}) {
    const auto velocity = Physics2D::GetFlatVelocity(start, target, 30, gravity);
    ASSERT_TRUE(velocity);
    EXPECT_NEAR(velocity->Length(), 30, 1e-9);
    const double time = (target.x - start.x) / velocity->x;
    EXPECT_NEAR(start.y + velocity->y * time + gravity.y * time * time / 2, target.y, 1e-9);
    EXPECT_LT(time, 1);
  }
  EXPECT_FALSE(Physics2D::GetFlatVelocity(start, {-500, 0}, 10, {0, -20}));
}

}  // namespace quill
