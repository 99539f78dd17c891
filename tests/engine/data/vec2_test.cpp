#include "engine/data/vec2.h"

#include <gtest/gtest.h>

namespace quill {

TEST(MoveTowards, NeverOvershoots) {
  EXPECT_EQ(MoveTowards(1, -4, 2), -1);
  EXPECT_EQ(MoveTowards(1, -4, 9), -4);
  EXPECT_EQ(MoveTowards(Vec2{1, 1}, {4, 5}, 5.1), Vec2(4, 5));
  EXPECT_NEAR(Distance(MoveTowards(Vec2{1, 1}, {4, 5}, 2.5), {2.5, 3}), 0, 1e-12);
}

}  // namespace quill
