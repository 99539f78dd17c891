#include "engine/data/convex_pieces.h"

#include <gtest/gtest.h>

#include "engine/data/polygon.h"
#include "engine/data/random.h"

namespace quill {

TEST(ConvexPieces, CoverAShapeWithManyHoles) {
  Random::Stream random(5);
  for (int round = 0; round < 100; ++round) {
    std::vector<Polygon> loops{{{0, 0}, {12, 0}, {12, 12}, {0, 12}}};
    for (const double x : {0, 3, 6, 9})
      for (const double y : {0, 3, 6, 9}) {
        const Vec2 corner{x + 0.2 + random.Value(), y + 0.2 + random.Value()};
        const double width = 0.4 + random.Value(), height = 0.4 + random.Value();
        loops.push_back({corner, corner + Vec2{0.3, height}, corner + Vec2{width, 0}});
      }
    double expected = 0, filled = 0;
    for (const Polygon& each : loops) expected += Area(each);
    for (const Polygon& each : SplitIntoConvex(loops)) filled += Area(each);
    ASSERT_NEAR(filled, expected, 1e-6) << round;
  }
}

TEST(ConvexPieces, AdjacentPolygonsAreNotHoles) {
  const std::vector<Vec2> rim{{0, 0}, {4, 1}, {5, 5}, {1, 4}};
  std::vector<Polygon> slices;
  for (std::size_t i = 0; i < rim.size(); ++i) slices.push_back({{2, 2}, rim[i], rim[(i + 1) % rim.size()]});
  double filled = 0;
  for (const Polygon& each : ConvexPieces(slices)) filled += Area(each);
  EXPECT_NEAR(filled, Area(rim), 1e-6);
}

TEST(ConvexPieces, OnlyOutlinesThatLieWhollyInsideAnotherAreHoles) {
  const auto square = [](double left, double width) {
    return Polygon{{left, left}, {left + width, left}, {left + width, left + width}, {left, left + width}};
  };
  const auto area = [](std::vector<Polygon> outlines) {
    double sum = 0;
    for (const Polygon& each : ConvexPieces(std::move(outlines))) sum += Area(each);
    return sum;
  };
  EXPECT_NEAR(area({square(0, 10), square(2, 4)}), 100 - 16, 1e-6);
  EXPECT_NEAR(area({square(0, 10), square(8, 4)}), 100 + 16, 1e-6) << "the second outline must stay solid";
}

}  // namespace quill
