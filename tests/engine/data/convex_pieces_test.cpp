#include "engine/data/convex_pieces.h"

#include <gtest/gtest.h>

#include "engine/data/polygon.h"
#include "engine/data/random.h"

namespace quill {

TEST(ConvexPieces, FillWhatLiesBetweenManyHoles) {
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
    for (const Polygon& each : FillWithConvex(loops)) filled += Area(each);
    ASSERT_NEAR(filled, expected, 1e-6) << round;
  }
}

}  // namespace quill
