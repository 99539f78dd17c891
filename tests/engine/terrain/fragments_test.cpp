#include <gtest/gtest.h>

#include "engine/data/random.h"
#include "engine/terrain/fragments.h"

namespace quill {
namespace {

Polygon Box(double width, double height) { return {{0, 0}, {width, 0}, {width, height}, {0, height}}; }

struct Case {
  const char* name;
  Polygon outline;
  int innerPoints;
  Fragments (*cut)(const Polygon&, int);
};

const Case cases[] = {
    {"beam in splinters", Box(12, 1), 0, CutIntoTriangles},
    {"beam in finer splinters", Box(12, 1), 12, CutIntoTriangles},
    {"block in cells", Box(3, 3), 12, CutIntoCells},
    {"beam in cells", Box(12, 1), 40, CutIntoCells},
    {"hook in splinters", {{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 5}, {0, 5}}, 6, CutIntoTriangles},
    {"hook in cells", {{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 5}, {0, 5}}, 10, CutIntoCells},
};

TEST(Fragments, FillTheOutlineAndAreLinkedIntoOneGroup) {
  for (const Case& each : cases)
    for (int seed = 0; seed < 20; ++seed) {
      SCOPED_TRACE(testing::Message() << each.name << " " << seed);
      Random::Seed(seed);
      const Fragments fragments = each.cut(each.outline, each.innerPoints);
      double area = 0;
      for (std::size_t i = 0; i < fragments.pieces.size(); ++i) {
        EXPECT_LE(fragments.pieces[i].size(), 8u);
        const double own = Area(fragments.Outline(static_cast<int>(i)));
        EXPECT_GT(own, 0);
        area += own;
      }
      EXPECT_NEAR(area, Area(each.outline), 0.02 * Area(each.outline));
      EXPECT_EQ(FindIslands(fragments.pieces).size(), 1u);
      EXPECT_EQ(FindIslands(CutAgain(fragments).pieces).size(), 1u);
    }
}

TEST(Fragments, HoleThroughAPlankLeavesTwoSeparateGroups) {
  const Fragments fragments = CutIntoTriangles(Box(12, 1), 20);
  std::vector<Corners> left;
  for (std::size_t i = 0; i < fragments.pieces.size(); ++i) {
    const Polygon outline = fragments.Outline(static_cast<int>(i));
    const auto [from, to] =
        std::minmax_element(outline.begin(), outline.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
    if (to->x < 4.5 || from->x > 7.5) left.push_back(fragments.pieces[i]);
  }
  EXPECT_EQ(FindIslands(left).size(), 2u);
}

}  // namespace
}  // namespace quill
