#include "engine/spare/extensions.h"

#include <gtest/gtest.h>

#include <set>

namespace quill {

TEST(Extensions, HelpersReplaceAndTruncateTextAndMeasureSignedAngles) {
  EXPECT_EQ(ReplaceFirst("a-b-c", "-", "+"), "a+b-c");
  EXPECT_EQ(ReplaceLast("a-b-c", "-", "+"), "a-b+c");
  EXPECT_EQ(ReplaceLast("abc", "-", "+"), "abc");
  EXPECT_EQ(Truncate("Привет", 3, "..."), "При...");
  EXPECT_TRUE(PointInTriangle2D({1, 0}, {0, 0}, {2, 0}, {0, 2}));
  EXPECT_FALSE(PointInTriangle2D({2, 2}, {0, 0}, {2, 0}, {0, 2}));
  EXPECT_EQ(AngleBetween({0, 1}, {1, 0}, false), 90);
  EXPECT_EQ(AngleBetween({0, 1}, {1, 0}, true), -90);
}

TEST(Extensions, RandomHelpersReachEveryPossibleResult) {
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
