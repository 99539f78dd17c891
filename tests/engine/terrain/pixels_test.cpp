#include <gtest/gtest.h>

#include "engine/data/convex_pieces.h"
#include "engine/data/random.h"
#include "engine/terrain/connected_parts.h"
#include "engine/terrain/pixel_grid.h"

namespace quill {
namespace {

Affine Frame(Vec2 center, double size, double angle) {
  const Affine turned = Affine::From(center, angle, {size, size});
  return {turned.xAxis, turned.yAxis, turned.Point({-0.5, -0.5})};
}

class Pixels : public testing::Test {
 protected:
  Pixels() : grid({0, 0}, 240, 160) { grid.Fill({{0, 0}, {24, 16}}, true); }

  struct Sum {
    double area = 0, outline = 0;
    bool convex = true;
  };
  Sum TraceAll() {
    Sum sum;
    Tracer tracer;
    for (int tile = 0; tile < grid.TileCount(); ++tile) {
      const Shape shape = tracer.Trace(grid.TileSamples(tile));
      for (const Polygon& piece : shape.pieces) {
        sum.area += Area(piece);
        sum.convex &= piece.size() <= maxPolygonCorners;
        for (std::size_t i = 0; i < piece.size(); ++i) {
          const Vec2 a = piece[i], b = piece[(i + 1) % piece.size()], c = piece[(i + 2) % piece.size()];
          sum.convex &= Cross(b - a, c - b) >= -1e-9;
        }
      }
      for (const Shape::Stretch& stretch : shape.outline)
        for (std::size_t i = 1; i < stretch.points.size(); ++i)
          sum.outline += Distance(stretch.points[i - 1], stretch.points[i]);
    }
    return sum;
  }

  int SolidCount() const {
    int count = 0;
    for (int y = 0; y < grid.Height(); ++y)
      for (int x = 0; x < grid.Width(); ++x) count += grid.IsSolid(x, y);
    return count;
  }

  PixelGrid grid;
  StampShape shape;
};

TEST_F(Pixels, AnUncutSlabHasItsExactOutline) {
  const Sum sum = TraceAll();
  EXPECT_NEAR(sum.area, 24 * 16, 0.03);  // less than a pixel is missing at its four corners
  EXPECT_NEAR(sum.outline, 2 * (24 + 16), 0.2);
}

TEST_F(Pixels, OutlineAndPixelsAgreeAfterRandomCutsAndHeals) {
  Random::Seed(5);
  for (int i = 0; i < 400; ++i) {
    const Vec2 center{Random::Range(-1.0, 25.0), Random::Range(-1.0, 17.0)};
    const double size = Random::Range(1.0, 9.0);
    grid.ApplyStamp(shape.LoadPixels(), Frame(center, size, Random::Range(0.0, 90.0)),
                    Random::Range(0, 3) ? StampMode::Cut : StampMode::Heal);
    if (i % 10) continue;
    const Sum sum = TraceAll();
    ASSERT_TRUE(sum.convex);
    ASSERT_NEAR(sum.area, SolidCount() * 0.01, 0.05 + 0.03 * sum.outline) << i;
  }
}

TEST_F(Pixels, HealingRestoresOnlyWhatWasThere) {
  grid.Fill({{0, 14}, {24, 16}}, false);
  const int before = SolidCount();
  grid.ApplyStamp(shape.LoadPixels(), Frame({12, 14}, 10, 30), StampMode::Cut);
  EXPECT_LT(SolidCount(), before - 1000);
  grid.ApplyStamp(shape.LoadPixels(), Frame({12, 14}, 20, 0), StampMode::Heal);
  EXPECT_EQ(SolidCount(), before);
}

TEST_F(Pixels, PartsFoundIncrementallyMatchAFullSearch) {
  Random::Seed(8);
  ConnectedParts kept;
  kept.Update(grid, grid.All());
  ASSERT_EQ(kept.All().size(), 1u);
  std::size_t most = 0;
  for (int i = 0; i < 60; ++i) {
    const Vec2 center{Random::Range(0.0, 24.0), Random::Range(0.0, 16.0)};
    kept.Update(grid, grid.ApplyStamp(shape.LoadPixels(), Frame(center, 5, 0), StampMode::Cut));
    ConnectedParts fresh;
    fresh.Update(grid, grid.All());
    ASSERT_EQ(kept.All().size(), fresh.All().size());
    int cells = 0;
    for (const ConnectedParts::Part& part : kept.All()) cells += part.cellCount;
    ASSERT_EQ(cells, SolidCount());
    most = std::max(most, fresh.All().size());
  }
  EXPECT_GT(most, 2u);
}

}  // namespace
}  // namespace quill
